using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>What the table of levels says about a level beside its board.</summary>
sealed record LevelPlan(int Number, string Idea, DifficultyUi Looks, string Fun, Promise Promise)
{
    public static List<LevelPlan> All()
    {
        using var run = new Run();
        return run.Get<Assets>().Load<List<LevelPlan>>("data/level-plan") ?? throw new FileNotFoundException("The levels are not built.");
    }
}
