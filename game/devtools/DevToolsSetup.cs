using Wemble.Level;
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>Registers the developer tools: the options of the panel, the dialog for code words, the task preview and the bot.</summary>
static class DevToolsSetup
{
    const FeaturesType ThisFeature = FeaturesType.DevTools;

    public static void Register(Run run)
    {
        var sockets = run.Get<DebugSockets>();
        var inventoryOptions = new InventoryOptions();
        var taskOptions = new TaskOptions(run);
        object[] groups =
        [
            new AbTestOptions(run), new CohortOptions(), new DifficultyOptions(run), new EndlessOptions(), new GameSaveLoadManager(run),
            new GreetingOptions(), inventoryOptions, taskOptions, new OlderOfferOptions(run, inventoryOptions, taskOptions),
            new PreviewOptions(run), new RewardOptions(run), new SegmentOptions(run), new StoredValueOptions(run), new UtilityOptions(run),
        ];
        foreach (object group in groups) sockets.Options.Add(ThisFeature, group);

        // Without any code word there is nothing to enter, so the dialog can't be opened.
        sockets.CodeDialog.Add(ThisFeature, () => DeveloperCodes.Current.HasAnyWord() ? CheatDialog.ShowCheatWindow : null);

        // Cheats are switched on for this computer only, so this isn't saved to the cloud.
        run.Get<CloudSockets>().ExcludeFromCloudSave("Cheat_Code_Active");
        run.Get<Templates>().Register<CheatDialog>(CheatDialog.Path);
        run.Get<MapSockets>().Built.Add(ThisFeature, root => root.Add(new TaskPreviewer()));
        run.Get<LevelScene>().Built += parts => CoreContainer.BotAgent = parts.Root.Add(new BotAgent(parts.Level, parts.Grid));
    }
}
