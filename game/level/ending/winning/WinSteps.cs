namespace Wemble.Level;

/// <summary>
/// What is shown after a win, in order. A feature that has a part in it adds a step when it is set up; its place says between
/// which others it comes.
/// </summary>
public sealed class WinSteps
{
    public const int RewardScreen = 0, RewardFlight = 100;

    readonly SortedList<int, Func<BaseWinStep>> makers = new()
    {
        [RewardScreen] = () => new BeforeLevelRewardStep(),
        [RewardFlight] = () => new LevelRewardAnimationStep(),
    };

    public void Add(int place, Func<BaseWinStep> make) => makers.Add(place, make);

    internal BaseWinStep[] Make() => [.. makers.Values.Select(make => make())];
}
