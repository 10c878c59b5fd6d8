namespace Wemble.Foundation;

/// <summary>What kind of page sells something.</summary>
public enum PurchasePageSource { SpecialOffer = 0, OneTimeOffer = 1, Store = 2, LiveOps = 3 }
