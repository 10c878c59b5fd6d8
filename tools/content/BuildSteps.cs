namespace Wemble.ContentBuilder;

/// <summary>The list of all build steps, and the order in which they run.</summary>
static class BuildSteps
{
    /// <summary>A step that needs pictures drawn must run before the <see cref="PictureStep"/>.</summary>
    static IBuildStep[] All() =>
    [
        new DataStep(),
        new PieceStep(),
        new SegmentStep(),
        new GroupStep(),
        new SeasonStep(),
        new MiniPassAndOffersStep(),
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

    /// <summary>
    /// The steps that check data files and levels with the game's own classes. They must run again when only the game's code has changed.
    /// </summary>
    static IBuildStep[] StepsThatCheckWithGameCode() => [new DataStep(), new GroupStep(), new LevelStep()];

    /// <summary>
    /// Runs the steps until one of them can't go on. Afterwards <see cref="BuildContext.Mistakes"/> tells whether the build succeeded.
    /// </summary>
    public static void RunAll(BuildContext context)
    {
        foreach (var step in context.OnlyChecks ? StepsThatCheckWithGameCode() : All())
        {
            try
            {
                step.Build(context);
            }
            catch (Exception e) when (IsCausedByMistake(e, context))
            {
                return;
            }
            // Levels can't be read if the list of pieces is wrong.
            if (step is PieceStep && context.Mistakes.Count > 0) return;
        }
        if (context.Mistakes.Count == 0 && !context.OnlyChecks) context.RemoveLeftovers();
    }

    /// <summary>
    /// Whether a step failed because of mistakes that are reported already. A <see cref="BuildException"/> has another cause, such as a
    /// missing program.
    /// </summary>
    static bool IsCausedByMistake(Exception e, BuildContext context) => context.Mistakes.Count > 0 && BuildException.ReasonOf(e) == null;
}
