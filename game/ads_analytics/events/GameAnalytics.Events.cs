/*
 * Turns events of the game into short texts for GameAnalytics. The public methods choose an
 * event's name and parts, Design joins the parts with colons, and Report adds the result to the
 * current run's EventJournal. Level progress, errors and cohorts call Report directly. Some
 * methods are given the level, while others read LastLevel at the moment of the call.
 */
using System.Globalization;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.AdsAnalytics;

public static partial class GameAnalytics
{
    public const string LocationMap = "Map", LocationStartScreen = "Start Screen", LocationInGame = "In Game", LocationLose = "Lose Screen",
        LocationWinScreen = "Win Screen", LocationHearts = "Hearts";

    public const string TriggerAdditionalMove = "AdditionalMove", TriggerPowerUpPurchase = "PowerupPurchase", TriggerBoosterPurchase = "BoosterPurchase",
        TriggerRefillHeart = "RefillHeart", TriggerCoinTap = "CoinTap";

    const string Service = "GameAnalytics";

    static void Report(string name, string detail) => Run.Current.Get<EventJournal>().Add(new(Service, name, detail));

    /// <summary>
    /// Parts aren't escaped: null leaves an empty place, and a colon inside a part adds a place.
    /// EventTutorial(null, "dig", 5, true) gives "Tutorial::dig:core:5".
    /// </summary>
    static void Design(params object?[] parts) => Report("Design", string.Join(':', parts));

    public static void ProgressLevelStart(int level) => Report("Start", $"{level}");
    public static void ProgressLevelComplate(int level, int continues) => Report("Complete", $"{level}:{continues}");
    /// <summary>
    /// The number of continues is sent as the score, so failing level 12 after 2 continues gives
    /// "12 score=2".
    /// </summary>
    public static void ProgressLevelFail(int level, int continues) => Report("Fail", $"{level} score={continues}");

    /// <param name="isFromCore">In a level; else on the map.</param>
    public static void EventTutorial(string? stepId, string? stepName, int level, bool isFromCore) =>
        Design("Tutorial", stepId, stepName, isFromCore ? "core" : "meta", level);

    public static void SendDialog(string dialogId) => Design("Dialog", dialogId, MainContainer.MetaInventory.LastLevel);

    /// <summary>
    /// The turn comes before the currency, and the level is last; the order matters because the
    /// parts have no names.
    /// </summary>
    public static void SendAdvEventHeart(int turn) => Design("Advertisement", "heartpopup", turn, Currencies.Heart, MainContainer.MetaInventory.LastLevel);
    public static void SendAdvEventLevelDoubleCoin(int turn) => Design("Advertisement", "doublereward", turn, Currencies.Coin, MainContainer.MetaInventory.LastLevel);

    public static void SendTournamentEvent(string? name, int rank, int level) => Design("tournament", name, rank, level);

    public static void NewErrorEvent(ErrorSeverity severity, string message) => Report($"{severity}", message);

    /// <summary>Numbered groups of players and named ones are told apart.</summary>
    public static void SendCohort(string? name)
    {
        if (string.IsNullOrWhiteSpace(name)) return;
        Run.Current.Note($"GA cohort:{name}");
        // The parsed number is reported, not the text, so "007" becomes "7". Digits too large for
        // an int fail to parse and are reported as a name.
        if (int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)) Report("dimension 03", $"{number}");
        else Report("dimension 02", name);
    }
}
