namespace Wemble.Foundation;

/// <summary>Why a page that sells something opened: the player lacked something (on demand), or tapped its button.</summary>
public enum PurchasePageType { OnDemand = 0, Button = 1 }
