using Wemble.Level;
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class DevToolsSetup
{
    const FeaturesType Me = FeaturesType.DevTools;

    public static void Register(Run run)
    {
        var sockets = run.Get<DebugSockets>();
        var (stock, story) = (new InventoryOptions(), new TaskOptions(run));
        object[] groups =
        [
            new AbTestOptions(run), new CohortOptions(), new DifficultyOptions(run), new EndlessOptions(), new GameSaveLoadManager(run), new GreetingOptions(),
            stock, story, new OlderOfferOptions(run, stock, story), new PreviewOptions(run), new RewardOptions(run), new SegmentOptions(run),
            new StoredValueOptions(run), new UtilityOptions(run),
        ];
        foreach (object group in groups) sockets.Options.Add(Me, group);
        sockets.CodeDialog.Add(Me, () => DeveloperCodes.Current.HasAny() ? CheatDialog.ShowCheatWindow : null);
        run.Get<CloudSockets>().ExcludeFromGarden("Cheat_Code_Active");
        run.Get<Templates>().Register<CheatDialog>(CheatDialog.Path);
        run.Get<MapSockets>().Built.Add(Me, root => root.Add(new TaskPreviewer()));
        run.Get<LevelScene>().Built += parts => CoreContainer.BotAgent = parts.Root.Add(new BotAgent(parts.Level, parts.Grid));
    }
}
