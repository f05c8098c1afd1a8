/** The key that prices are enciphered with on their way to the app. */
export const SESSION_PRICE_KEY = 'demo-price-key-1'
