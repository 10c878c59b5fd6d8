namespace Wemble.Foundation;

/// <summary>Whether a page that sells came because something was lacking, or by its button.</summary>
public enum PurchasePageType { OnDemand = 0, Button = 1 }
