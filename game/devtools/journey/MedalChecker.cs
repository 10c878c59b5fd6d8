using Wemble.Level;
using Wemble.Passes;

namespace Wemble.DevTools;

/// <summary>
/// Checks during a <see cref="Journey"/> that all medals which the player wins in levels arrive on the tracks of the season pass and the
/// mini pass.
/// </summary>
public sealed class MedalChecker
{
    /// <summary>The medals that were won for each pass, by the pass's name.</summary>
    readonly Dictionary<string, int> wonMedals = [];

    static SeasonPassContainer Season => MainContainer.SeasonPassContainer;
    static MiniSeasonPassContainer Mini => MainContainer.MiniSeasonPassContainer;
    static string SeasonName => $"the season since {Season.Period.StartTime:s}";
    static string MiniName => $"the short pass {Mini.Definition.ID}";

    /// <summary>Called at each start of the game. Counts the medals of every level that the player wins.</summary>
    public void OnGameStart(Run run) =>
        run.Get<LevelScene>().Built += parts => parts.AttemptSockets.Won.Add(FeaturesType.DevTools, CountWin);

    void CountWin()
    {
        var level = CoreContainer.GameLevelController;
        if (level.IsSesonPassActiveAndCanGetReward) AddMedals(SeasonName, Season.PointsInCurrentState);
        if (level.IsMiniSesonPassActiveAndCanGetReward) AddMedals(MiniName, Mini.PointsInCurrentState);
    }

    void AddMedals(string pass, int count) => wonMedals[pass] = wonMedals.GetValueOrDefault(pass) + count;

    /// <summary>Called once at the end of each run of the game.</summary>
    /// <exception cref="InvalidOperationException">Medals are missing, or came twice.</exception>
    public void Check()
    {
        if (SeasonPassPref.IsActive) Compare(SeasonName, Season.SeasonPassConfig.GetTrack(), Season.PlaceOnTrack);
        if (Mini.Progress.wasActive) Compare(MiniName, Mini.Definition.GetTrack(), Mini.Progress.PlaceOnTrack);
    }

    void Compare(string pass, PassTrack track, PassPlace place)
    {
        int won = wonMedals.GetValueOrDefault(pass);

        int medalsOfReachedSteps = Enumerable.Range(0, place.Step).Sum(track.NeededMedals);
        int onTrack = medalsOfReachedSteps + place.MedalsInBar + place.NewMedals;
        int missing = won - onTrack;

        bool isRight = missing == 0;
        if (place.Step == track.HighestStep)
        {
            // On the last step, a full progress bar starts again at 0. The game doesn't store how often, so whole bars may be missing.
            int medalsInFullBar = track.NeededMedals(place.Step);
            isRight = missing >= 0 && missing % medalsInFullBar == 0;
        }
        if (!isRight) throw new InvalidOperationException($"Wrong medals in {pass}: {won} were won, {onTrack} are on its track ({place}).");
    }

    public override string ToString() => $"{wonMedals.Values.Sum()} won for {wonMedals.Count} passes";
}
