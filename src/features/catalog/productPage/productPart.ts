import type { Product } from '../products/product';

/** What the parts of the product page are given. */
export interface ProductPart {
  product: Product;
  canManage: boolean;
  /** Says which rows have just been changed; for `FlashRow`. */
  flashOf: (id: string) => number;
  /** After a refusal: what was asked for may be there already. */
  reload: () => Promise<unknown>;
  /** Takes the server's answer to a change, and says what was done. */
  onChanged: (changed: Product, message: string) => void;
}
