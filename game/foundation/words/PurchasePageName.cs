namespace Wemble.Foundation;

/// <summary>Where in the game the player opened the shop or bought something, for the reports.</summary>
public enum PurchasePageName
{
    MetaShopIcon = 0, HeartPopup = 1, PostMatch = 2, PreMatch = 3, InMatch = 4, MetaSpecialIcon = 5,
}
