namespace Wemble.Inventory;

/// <summary>SAVE: the numbers.</summary>
public enum FeaturesType
{
    None = 0, InstaHeart = 1, ProgressiveOffer = 2, Subscription = 3, SeasonPass = 4, DecorationEvent = 5,
    DecorationEventSpecialOffer = 6, LuckyClaw = 7, MiniSeasonPass = 8,
}
