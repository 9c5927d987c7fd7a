import type { Document, DocumentChunk } from '@/features/documents/document';

/** A document as it is kept; what follows from it is added to each answer. */
export interface LibraryDocument extends Omit<
  Document,
  'branchName' | 'characterCount' | 'chunkCount' | 'uploadedByName'
> {
  organizationId: string;
  uploadedById: string;
  passages: DocumentChunk[];
}
