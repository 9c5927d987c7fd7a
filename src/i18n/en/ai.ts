/**
 * Holds the English wording of the assistant: its disclaimers, answers and their sources, document
 * search, the question box, and the cases where no branch is chosen or no provider is set up.
 * Nesting forms the path of a text, as in assistant.citation.label, so moving or renaming an entry
 * changes its key. Names in double braces are filled in when the text is shown: 'Source {{ref}}:
 * {{title}}' with 2 and 'Cash counting' reads 'Source 2: Cash counting'. They have to match what
 * the caller passes and what the Hindi text uses. Variants such as noneBodyManage and
 * noneBodyStaff word one situation for different readers.
 */
export const ai = {
  assistant: {
    disclaimer: {
      message: 'AI answers · check important numbers in Reports',
      details:
        'Tarvelo looks up the figures with your own permissions and an AI model writes the reply. It can misread a question, so check totals in Reports before you act on them.',
      detailsHint: 'Says more about where answers come from',
    },
    writing: 'Writing an answer',
    thinking: 'Thinking…',
    citation: {
      label: 'Source {{ref}}: {{title}}',
      labelWithHeading: 'Source {{ref}}: {{title}}, {{heading}}',
      hint: 'Opens the cited passage',
    },
    answer: {
      from: 'From: {{sources}}',
      asOf: 'As of {{date}}',
      share: 'Share answer',
      failed: "Couldn't get an answer.",
      askAgain: 'Ask again',
    },
    suggestions: {
      ask: 'Ask: {{text}}',
    },
    welcome: {
      title: 'Ask about your shop',
      body: 'Sales, stock, expiry and supplier balances at {{branch}}, in plain words.',
      tryAsking: 'Try asking',
    },
    docSearch: {
      title: "Search your pharmacy's documents",
      subtitle: 'Passages from your SOPs, policies and guides: search results, not answers',
      placeholder: 'e.g. cash counting',
      search: 'Search documents',
      noneTitle: 'No documents uploaded yet',
      noneBodyManage: 'Add your SOPs, policies and staff guides in Documents.',
      noneBodyStaff: 'An owner adds the pharmacy’s SOPs and guides.',
      openDocuments: 'Open Documents',
      noMatch: 'No passage matches those words.',
    },
    noBranch: {
      title: 'Choose a branch',
      bodyChoose: 'The assistant answers about one branch at a time.',
      bodyNone: "You don't have access to a branch yet. Ask your manager to add you to one.",
      choose: 'Choose branch',
    },
    conversation: {
      cleared: 'Conversation cleared',
      undo: 'Undo',
      new: 'New conversation',
    },
    composer: {
      label: 'Your question',
      askByVoice: 'Ask by voice',
      ask: 'Ask',
    },
    footnote:
      "Answers are written by AI from Tarvelo's figures for {{branch}}. Check important numbers in Reports before acting on them. Don't type customer or patient details.",
    notSetUp: {
      title: "The assistant isn't set up",
      body: 'It needs an AI provider configured on the server. Ask your administrator (see the deployment guide).',
    },
  },
};
