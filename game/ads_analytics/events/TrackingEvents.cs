namespace Wemble.AdsAnalytics;

/// <summary>
/// The names by which the services Adjust and Metrix know the game's events: tokens for Adjust, slugs for Metrix. They are read from
/// content/data/TrackingEvents.json.
/// </summary>
public sealed class TrackingEvents
{
    public string AdjustFirstOpen = "", AdjustAppOpen = "", MetrixFirstOpen = "", MetrixAppOpen = "";
    public string AdjustFirstPurchase = "", AdjustPurchaseSuccess = "", AdjustPurchaseFail = "";
    public string MetrixFirstPurchase = "", MetrixPurchaseSuccess = "", MetrixPurchaseFailed = "", MetrixRevenue = "";
    public string AdjustAdVisit = "", AdjustAdGoldCoin = "", AdjustAdGoldHeart = "";
    public string AdjustDecorationChanged = "";

    /// <summary>Reported when the player uses the lucky claw without paying, or for a video.</summary>
    public string AdjustLuckyClaw = "";
    public string AdjustDoubleCoin = "", AdjustTournamentLevelStart = "", AdjustTutorialEnd = "", MetrixTutorialEnd = "";

    public string AdjustTournamentJoin = "", AdjustTournamentReset = "";

    /// <summary>The id of the step that ends the tutorial.</summary>
    public string LastTutorialStep = "";

    /// <summary>The tokens of the tutorial steps, by the id of the step.</summary>
    public Dictionary<string, string> AdjustTutorialSteps = [];

    /// <summary>Reported when a story scene lets the player choose between looks for the first time.</summary>
    public string AdjustFirstChoice = "";

    /// <summary>The tokens that are reported when the scene of a task has been played, by the id of the task.</summary>
    public Dictionary<int, string[]> AdjustTasksPlayed = [];

    // In the next three fields, the keys are the numbers of levels.
    public Dictionary<int, FirstLevelTokens> AdjustFirstLevels = [];
    public Dictionary<int, LevelTokens> AdjustLevels = [];
    public Dictionary<int, string> MetrixLevelsWon = [];

    public TaskTokens Tasks = new();

    public static TrackingEvents Current => Run.Current.Get<Assets>().Load<TrackingEvents>("data/TrackingEvents")!;
}

/// <param name="Panel">Reported when the level's start panel has opened for the first time.</param>
/// <param name="Play">Reported when the player first taps the panel's play button.</param>
/// <param name="Won">Reported at each win.</param>
public sealed record FirstLevelTokens(string Panel, string Play, string Won);

public sealed record LevelTokens(string Load, string Win, string Lose);

/// <summary>The events on a new player's way to the first tasks.</summary>
public sealed class TaskTokens
{
    public string MetrixTutorialStart = "", CardTapped = "", ListExplained = "", FirstDoIt = "", TaskButton = "", DoIt = "",
        FirstCard = "", SecondCard = "";
}
