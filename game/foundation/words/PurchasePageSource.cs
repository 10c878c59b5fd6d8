namespace Wemble.Foundation;

/// <summary>The kinds of pages that sell something.</summary>
public enum PurchasePageSource { SpecialOffer = 0, OneTimeOffer = 1, Store = 2, LiveOps = 3 }
