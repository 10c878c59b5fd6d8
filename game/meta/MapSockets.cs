using static Wemble.Foundation.FeaturesType;

namespace Wemble.Meta;

/// <summary>
/// Where features add their icons and buttons to the map, and callbacks for what happens there. The features that a socket lists come
/// first, in this order. A callback that makes an icon may return null if the feature isn't available in this visit. An icon that appears
/// and disappears during the visit switches its own object on and off.
/// </summary>
public sealed class MapSockets
{
    /// <summary>Called when the map's scene is built, with its root object. Features add their components to it.</summary>
    public Socket<Action<SceneObject>> Built { get; } = new();

    /// <summary>Called when the map opens after a level.</summary>
    public Socket<Action> BackFromLevel { get; } = new();

    /// <summary>Called whenever the map opens, just before the greetings start. Features check their state and request greetings.</summary>
    public Socket<Action> Entered { get; } = new(RocketTournament, PiggyBank, WelcomeBack, DailyReward,
        Sunflower, HotStreak, SpecialOffers);

    /// <summary>Icons along the edge where reading begins: left in English, right in Persian.</summary>
    public Socket<Func<Component?>> StartIcons { get; } = new(LuckyWheel, VideoTickets, Tv, BeginnersLuck, EndlessTreasure, PiggyBank,
        StarterPack, RegularOffer, SpecialOffer, MultipleStepOffer, DecorationEventSpecialOffer);

    /// <summary>Icons along the opposite edge: left in Persian, right in English.</summary>
    public Socket<Func<Component?>> EndIcons { get; } = new(SeasonPass, HotStreak, Tournament, MiniSeasonPass, DecorationEvent,
        RocketTournament, Sunflower, LuckyClaw, ProgressiveOffer, OlderProgressiveOffer, ProgressiveStartingOffer);

    /// <summary>Small icons in the upper corner. The first one stands next to the settings button.</summary>
    public Socket<Func<Component?>> CornerIcons { get; } = new(InterstitialRemoval, InstaHeart, DynamicLetter, SponsoredOffers);

    /// <summary>Buttons at the bottom of the screen. The first one stands next to the task button.</summary>
    public Socket<Func<Component?>> MapButtons { get; } = new(FeaturesType.Clan, FeaturesType.Map, MapItems);

    /// <summary>Counters at the top of the screen, after the coins.</summary>
    public Socket<Func<Component?>> Counters { get; } = new();

    /// <summary>Badges on the coin counter.</summary>
    public Socket<Func<Component?>> CoinBadges { get; } = new();

    /// <summary>Buttons in the settings.</summary>
    public Socket<Func<SettingsEntry?>> SettingsEntries { get; } = new();

    /// <summary>Called when a greeting is shown, with its name.</summary>
    public Socket<Action<string>> GreetingShown { get; } = new();

    /// <summary>Called when the inbox opens its message tab. Features then fetch and register their messages.</summary>
    public Socket<Action> MessagesShown { get; } = new();

    /// <summary>Rows of the task list, below the day's tasks.</summary>
    public Socket<Func<Component?>> RowsBelowTasks { get; } = new();

    /// <summary>
    /// Called when the player taps the button to the game's social page. A feature that rewards this visit opens its own dialog instead
    /// and returns true.
    /// </summary>
    public Socket<Func<bool>> SocialPageOffers { get; } = new();

    /// <summary>The number of steps in the season pass. Without an answer it is 0.</summary>
    public Socket<Func<int?>> SeasonSteps { get; } = new();
}

/// <summary>A button that a feature adds to the settings.</summary>
public sealed record SettingsEntry(string Picture, string Name, Action Open)
{
    /// <summary>Whether the button has a badge.</summary>
    public bool IsNew { get; init; }
}
