namespace Wemble.Passes;

/// <summary>What drifts over the garden while a season begins: petals, butterflies, leaves or snow.</summary>
sealed class SeasonPassSnow(string burst) : Component
{
    const int OverTheTown = 1400;
    const double EverySeconds = 4, LastGrainSeconds = 9;

    Routine? falling;

    public static SeasonPassSnow Over(Component screen, string burst) =>
        Canvas.InFrontOf(screen.Object.FindAbove<Canvas>()!.Camera, OverTheTown).Object.Add(new SeasonPassSnow(burst));

    protected override void Started() => falling = Begin(Fall());

    IEnumerator<Wait> Fall()
    {
        while (true)
        {
            Object.Throw(burst);
            yield return Wait.Seconds(EverySeconds);
        }
    }

    /// <summary>What is in the air still comes down.</summary>
    public void DestroySnow()
    {
        falling?.Stop();
        Object.Later(LastGrainSeconds, Object.Destroy);
    }
}
