namespace Wemble.AdsAnalytics;

/// <summary>The names that the services gave to the game's events: content/data/TrackingEvents.json.</summary>
public sealed class TrackingEvents
{
    public string AdjustFirstOpen = "", AdjustAppOpen = "", MetrixFirstOpen = "", MetrixAppOpen = "";
    public string AdjustFirstPurchase = "", AdjustPurchaseSuccess = "", AdjustPurchaseFail = "";
    public string MetrixFirstPurchase = "", MetrixPurchaseSuccess = "", MetrixPurchaseFailed = "", MetrixRevenue = "";
    public string AdjustAdVisit = "", AdjustAdGoldCoin = "", AdjustAdGoldHeart = "";
    public string AdjustDecorationChanged = "";

    /// <summary>A try at the claw that is free, or paid with a film.</summary>
    public string AdjustLuckyClaw = "";
    public string AdjustDoubleCoin = "", AdjustTournamentLevelStart = "", AdjustTutorialEnd = "", MetrixTutorialEnd = "";

    public string AdjustTournamentJoin = "", AdjustTournamentReset = "";

    /// <summary>The step that ends a new player's lessons.</summary>
    public string LastTutorialStep = "";

    /// <summary>By the id of a lesson's step.</summary>
    public Dictionary<string, string> AdjustTutorialSteps = [];

    /// <summary>The first look that a scene lets the player choose; and, by a task's id, that it was played.</summary>
    public string AdjustFirstChoice = "";
    public Dictionary<int, string[]> AdjustTasksPlayed = [];

    /// <summary>By the level's number, as all below.</summary>
    public Dictionary<int, FirstLevelTokens> AdjustFirstLevels = [];
    public Dictionary<int, LevelTokens> AdjustLevels = [];
    public Dictionary<int, string> MetrixLevelsWon = [];

    public TaskTokens Tasks = new();

    public static TrackingEvents Current => Run.Current.Get<Assets>().Load<TrackingEvents>("data/TrackingEvents")!;
}

public sealed record FirstLevelTokens(string Panel, string Play, string Won);

public sealed record LevelTokens(string Load, string Win, string Lose);

/// <summary>A new player's way to the first task.</summary>
public sealed class TaskTokens
{
    public string MetrixTutorialStart = "", CardTapped = "", ListExplained = "", FirstDoIt = "", TaskButton = "", DoIt = "", FirstCard = "", SecondCard = "";
}
