namespace Wemble.ContentBuilder;

static class BuildSteps
{
    /// <summary>Steps in their order: what wants pictures drawn comes before the pictures.</summary>
    static IBuildStep[] All() =>
    [
        new DataStep(),
        new PieceStep(),
        new SegmentStep(),
        new SeasonStep(),
        new PassWeekStep(),
        new LuckStep(),
        new FairStep(),
        new ProductStep(),
        new FontStep(),
        new PuppetStep(),
        new FilmStep(),
        new BurstStep(),
        new PlanStep(),
        new ScriptStep(),
        new TextStep(),
        new MapStep(),
        new PictureStep(),
        new Sound.AudioStep(),
        new LevelStep(),
        new PackStep(),
    ];

    /// <summary>Everything is built, or <see cref="Workshop.Mistakes"/> says why not.</summary>
    public static void Take(Workshop shop)
    {
        foreach (var step in All())
        {
            step.Build(shop);
            if (step is PieceStep && shop.Mistakes.Count > 0) return;  // no level can be read without the pieces
        }
        if (shop.Mistakes.Count == 0) shop.RemoveLeftovers();
    }
}
