namespace Wemble.ContentBuilder;

static class BuildSteps
{
    /// <summary>Steps in their order: what wants pictures drawn comes before the pictures.</summary>
    static IBuildStep[] All() =>
    [
        new DataStep(),
        new PieceStep(),
        new SegmentStep(),
        new GroupStep(),
        new SeasonStep(),
        new PassWeekStep(),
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
        new NameStep(),
        new PackStep(),
    ];

    /// <summary>Those that read content as the game does.</summary>
    static IBuildStep[] ThatAskTheGame() => [new DataStep(), new GroupStep(), new LevelStep()];

    /// <summary>Everything is built, or <see cref="BuildContext.Mistakes"/> says why not.</summary>
    public static void RunAll(BuildContext context)
    {
        foreach (var step in context.OnlyChecks ? ThatAskTheGame() : All())
        {
            try { step.Build(context); }
            catch (Exception e) when (context.Mistakes.Count > 0 && BuildException.ReasonOf(e) == null) { return; }  // it misses what a mistake has kept from being made
            if (step is PieceStep && context.Mistakes.Count > 0) return;  // no level can be read without the pieces
        }
        if (context.Mistakes.Count == 0 && !context.OnlyChecks) context.RemoveLeftovers();
    }
}
