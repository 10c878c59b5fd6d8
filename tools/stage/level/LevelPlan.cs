using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>What the table of levels says about a level, apart from its board.</summary>
/// <param name="Looks">The difficulty that the player sees.</param>
/// <param name="Fun">What is fun in this level, in words.</param>
/// <param name="Promise">The tap that shows this fun. It must occur in the bots' games.</param>
sealed record LevelPlan(int Number, string Idea, DifficultyUi Looks, string Fun, Promise Promise)
{
    public static List<LevelPlan> All()
    {
        using var run = new Run();
        return run.Get<Assets>().Load<List<LevelPlan>>("data/level-plan") ?? throw new FileNotFoundException("The levels are not built.");
    }
}
