using Wemble.Level;
using Wemble.Passes;

namespace Wemble.DevTools;

/// <summary>The medals of a journey: what the won levels have promised on their plaques stands on the passes' tracks.</summary>
public sealed class MedalAccounts
{
    // By the season, or the week of the short pass, for which they were won.
    readonly Dictionary<string, int> won = [];

    static SeasonPassContainer Season => MainContainer.SeasonPassContainer;
    static MiniSeasonPassContainer Mini => MainContainer.MiniSeasonPassContainer;
    static string SeasonName => $"the season since {Season.Period.StartTime:s}";
    static string MiniName => $"the short pass {Mini.Definition.ID}";

    public void Follow(Run run) => run.Get<LevelScene>().Built += parts => parts.Stakes.Won.Add(FeaturesType.Story, CountWin);

    void CountWin()
    {
        var level = CoreContainer.GameLevelController;
        if (level.IsSesonPassActiveAndCanGetReward) won[SeasonName] = won.GetValueOrDefault(SeasonName) + Season.PointsInCurrentState;
        if (level.IsMiniSesonPassActiveAndCanGetReward) won[MiniName] = won.GetValueOrDefault(MiniName) + Mini.PointsInCurrentState;
    }

    /// <summary>At the end of each start.</summary>
    /// <exception cref="InvalidOperationException">The accounts are wrong.</exception>
    public void Check()
    {
        if (SeasonPassPref.IsActive) Compare(SeasonName, Season.SeasonPassConfig.GetTrack(), Season.Place);
        if (Mini.Progress.wasActive) Compare(MiniName, Mini.Definition.Track(), Mini.Progress.Place);
    }

    void Compare(string pass, PassTrack track, PassPlace place)
    {
        int onTrack = Enumerable.Range(0, place.Step).Sum(track.Needed) + place.Point + place.Collected, beyond = won.GetValueOrDefault(pass) - onTrack;
        // The highest step no longer counts the bars that fill there.
        bool isRight = place.Step == track.HighestStep ? beyond >= 0 && beyond % track.Needed(place.Step) == 0 : beyond == 0;
        if (!isRight) throw new InvalidOperationException($"Wrong medals in {pass}: {won.GetValueOrDefault(pass)} were won, {onTrack} are on its track ({place}).");
    }

    public override string ToString() => $"{won.Values.Sum()} won for {won.Count} passes";
}
