namespace Wemble.Foundation;

/// <summary>From where the player opened the shop.</summary>
public enum PurchasePageName
{
    MetaShopIcon = 0, HeartPopup = 1, PostMatch = 2, PreMatch = 3, InMatch = 4, MetaSpecialIcon = 5,
}
