using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>What the author of a level wants it to be like. The trials check this with bots; the game never reads it.</summary>
/// <param name="Looks">The difficulty that the player sees.</param>
/// <param name="Fun">What is fun in this level, in words.</param>
/// <param name="Promise">The tap that shows this fun. It must happen in most games of the planner bot.</param>
sealed record LevelPlan(int Number, string Idea, DifficultyUi Looks, string Fun, Promise Promise)
{
    public static List<LevelPlan> All()
    {
        using var run = new Run();
        return run.Get<Assets>().Load<List<LevelPlan>>("data/level-plan") ?? throw new FileNotFoundException("The levels are not built.");
    }
}
