using static Wemble.Foundation.FeaturesType;

namespace Wemble.Meta;

/// <summary>Where features join the map. Makers answer null for "not now"; an icon that comes and goes switches its own object.</summary>
public sealed class MapSockets
{
    /// <summary>Adds components to the root of the map's scene.</summary>
    public Socket<Action<SceneObject>> Built { get; } = new();

    /// <summary>Steps of the entry that only follow a level.</summary>
    public Socket<Action> BackFromLevel { get; } = new();

    /// <summary>Steps of every entry, just before the greetings start: checks, and requests for greetings.</summary>
    public Socket<Action> Entered { get; } = new(RocketTournament, PiggyBank, WelcomeBack, DailyReward, Sunflower, HotStreak, SpecialOffers);

    /// <summary>On the side where reading begins.</summary>
    public Socket<Func<Component?>> OfferIcons { get; } = new(LuckyWheel, VideoTickets, Tv, BeginnersLuck, EndlessTreasure, PiggyBank,
        StarterPack, RegularOffer, SpecialOffer, MultipleStepOffer, DecorationEventSpecialOffer);

    /// <summary>On the other side.</summary>
    public Socket<Func<Component?>> LeftIcons { get; } = new(SeasonPass, HotStreak, Tournament, MiniSeasonPass, DecorationEvent,
        RocketTournament, Sunflower, LuckyClaw, ProgressiveOffer, OlderProgressiveOffer, ProgressiveStartingOffer);

    /// <summary>From the settings inward.</summary>
    public Socket<Func<Component?>> CornerIcons { get; } = new(InterstitialRemoval, InstaHeart, DynamicLetter, SponsoredOffers);

    /// <summary>From the task button inward.</summary>
    public Socket<Func<Component?>> MapButtons { get; } = new(FeaturesType.Clan, FeaturesType.Map, MapItems);

    /// <summary>At the top, after the coins.</summary>
    public Socket<Func<Component?>> Counters { get; } = new();

    /// <summary>Marks on the counter of the coins.</summary>
    public Socket<Func<Component?>> CoinBadges { get; } = new();

    public Socket<Func<SettingsEntry?>> SettingsEntries { get; } = new();

    /// <summary>Hears the name of the greeting that was shown.</summary>
    public Socket<Action<string>> Greeted { get; } = new();

    /// <summary>The inbox shows its message tab: time to fetch its rows.</summary>
    public Socket<Action> MessagesShown { get; } = new();

    /// <summary>Rows below the day's tasks, made with <see cref="Meta.TaskCards.Card"/>.</summary>
    public Socket<Func<Component?>> TaskCards { get; } = new();

    /// <summary>The player asks for the game's page. True: a dialog that offers something for the visit has opened in its place.</summary>
    public Socket<Func<bool>> SocialPageOffers { get; } = new();

    /// <summary>How many steps the season has; no answer is 0.</summary>
    public Socket<Func<int?>> SeasonSteps { get; } = new();
}

/// <summary>A button in the settings.</summary>
public sealed record SettingsEntry(string Picture, string Name, Action Open)
{
    /// <summary>It wears a mark.</summary>
    public bool IsNew { get; init; }
}
