namespace Wemble.Passes;

/// <summary>The petals, butterflies, leaves or snowflakes that fall over the garden during the scene that begins a season.</summary>
/// <param name="burst">The name of the particle effect.</param>
sealed class SeasonPassSnow(string burst) : Component
{
    const int LayerBehindDialogue = 1400;
    const double SecondsBetweenBursts = 4, SecondsToFall = 9;

    Routine? falling;

    public static SeasonPassSnow StartInFrontOf(Component screen, string burst) =>
        Canvas.InFrontOf(screen.Object.FindAbove<Canvas>()!.Camera, LayerBehindDialogue).Object.Add(new SeasonPassSnow(burst));

    protected override void Started() => falling = Begin(Fall());

    IEnumerator<Wait> Fall()
    {
        while (true)
        {
            Object.StartBurst(burst);
            yield return Wait.Seconds(SecondsBetweenBursts);
        }
    }

    /// <summary>Starts no new bursts, and removes the effect when the last one has fallen.</summary>
    public void DestroySnow()
    {
        falling?.Stop();
        Object.Later(SecondsToFall, Object.Destroy);
    }
}
