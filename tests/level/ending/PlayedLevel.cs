using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;

namespace Wemble.Tests.Level;

/// <summary>A level of the game in its real scene, with a player who knows how to end it. Given a folder, the game can be started again.</summary>
sealed class PlayedLevel : IDisposable
{
    readonly Run.Entered here;

    public PlayedLevel(int number = 4, string? data = null, Action? before = null)
    {
        Run = new(new() { Strict = true, Data = data });
        here = Run.Enter();
        Game.Prepare(Run);
        before?.Invoke();
        Hand = new(Run);
        Start(number);
    }

    public Run Run { get; }
    public Hand Hand { get; }
    public LevelManager Level => CoreContainer.LevelManager!;
    public static MetaInventory Inventory => MainContainer.MetaInventory;

    public void Start(int number)
    {
        CoreContainer.GameLevelController.LoadedLevelNumber = Inventory.LastLevel = number;
        Run.Scenes.Open(LevelScene.Path);
        Until(() => CoreContainer.LevelManager is { LoadingState.Any: false, Grid.IsSettled: true });
    }

    /// <summary>All targets are reached at once.</summary>
    public void Win()
    {
        foreach (var target in Level.Targets.GetTargets())
            while (!target.IsReached) Level.Targets.Decrease(target.Type, target.Color);
    }

    public void Lose()
    {
        while (Level.MoveCount > 0) Level.SpendMove();
    }

    public void Until(Func<bool> done)
    {
        if (!Run.PlayUntil(done)) throw new TimeoutException("It does not happen.");
    }

    public void UntilSeen(string words) => Until(() => Hand.Sees(words));

    public void Dispose()
    {
        here.Dispose();
        Run.Dispose();
    }
}
