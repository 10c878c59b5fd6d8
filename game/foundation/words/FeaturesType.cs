namespace Wemble.Foundation;

/// <summary>
/// The features that add plugs to a <see cref="Socket{T}"/> or raise the maximum of hearts. SAVE: don't change the numbers.
/// </summary>
public enum FeaturesType
{
    None = 0, InstaHeart = 1, ProgressiveOffer = 2, Subscription = 3, SeasonPass = 4, DecorationEvent = 5,
    DecorationEventSpecialOffer = 6, LuckyClaw = 7, MiniSeasonPass = 8,

    Inventory = 20, MapItems, Story, Tutorials, Online, LiveOps, Adverts, Shop, Level, Map, DevTools,
    Tournament = 40, RocketTournament, OlderProgressiveOffer,
    BeginnersLuck = 50, HotStreak, Sunflower, EventCurrency, EndlessTreasure, LuckyWheel, DynamicLetter, DynamicSplash, Billboard,
    SpecialOffers = 70, StarterPack, RegularOffer, SpecialOffer, MultipleStepOffer, ProgressiveStartingOffer,
    InterstitialRemoval, SponsoredOffers,
    DailyReward = 90, WelcomeBack, PiggyBank, GiftCode, PushMessages, Tv, VideoTickets,
    Clan = 110,
}
