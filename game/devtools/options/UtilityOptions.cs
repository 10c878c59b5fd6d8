/*
 * Debug actions that aren't tied to a task: the panel's trigger, stored data, snapshots, rewards,
 * the current level and the language. DebugOptionSet finds the public methods by reflection, and
 * its RunAction calls them, awaits a returned task, saves the preferences and writes the result to
 * the console. Exceptions thrown here therefore end as an error line there. The methods share no
 * state of their own and reach the game through run and the static containers.
 */
using System.ComponentModel;
using Wemble.Gifts;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.DevTools;

[Category("Utilities")]
sealed class UtilityOptions(Run run)
{
    /// <summary>
    /// Of returns null if the panel was never set up, and then the assignment is skipped.
    /// </summary>
    [Option("Hides the panel's trigger at the window's edge. A click on its place still works.")]
    public void MakeDebugPanelInvisible() => PanelSwitch.Of(run)?.IsTriggerVisible = false;

    [Option("Shows the panel's trigger at the window's edge.")]
    public void MakeDebugPanelVisible() => PanelSwitch.Of(run)?.IsTriggerVisible = true;

    [Option("Deletes everything that is stored, and starts the game again.", NeedsConfirmation = true)]
    public void ClearPreferences()
    {
        run.Note("Clearing the preferences.");
        var prefs = run.Get<Prefs>();
        // Encrypted and Protected are emptied by calls of their own, besides the plain store. The
        // restart is requested last, so that the deletions come before it.
        foreach (var store in new[] { prefs, prefs.Encrypted, prefs.Protected }) store.DeleteAll();
        prefs.EraseCopy();  // the backup copy of the save
        run.Get<Restart>().Request();
    }

    [Option("Opens the current scene again.")]
    public void RestartScene() => run.Scenes.Open(run.Scenes.Active);

    /// <summary>
    /// Returning the task, rather than dropping it, makes RunAction write "done" only after the
    /// saving has ended, and lets it report a failure.
    /// </summary>
    [Option("Saves a snapshot of the player's progress to a file beside the save.")]
    public Task SaveGameLocally() => new LocalSaveGame(run).SaveAll();

    [Option("Replaces the player's progress by the snapshot from SaveGameLocally.", NeedsConfirmation = true)]
    public async Task LoadGameLocally()
    {
        // The console colours this line as a warning because it begins with "There is no". Keep
        // that beginning if you change the text.
        if (!await new LocalSaveGame(run).LoadAll()) run.Note("There is no snapshot yet.");
    }

    [Option("Marks the player as someone who has paid.")]
    public void SetAsConvertedPlayer() => AdsAnalytics.AdjustPref.FirstPurchaseCoinSended = true;

    [Option("Opens the chest with the second gift of day 2. The player receives it.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowDayReward()
    {
        // The pattern needs at least two rewards and takes the second. With one reward, no list or
        // no day 2, the method returns before a popup opens; with three, the third is ignored.
        if (run.Get<MetaDataRepository>().FindDayModel(2)?.RewardProgressDatas is not [_, var gift, ..]) return;
        var popup = MainContainer.PopupManager.ShowDialog<RewardPopup>(RewardPopup.Path);
        popup.SetConfig(gift.RewardItems, AnalyticsEventType.TaskDayReward);
    }

    [Option("Opens a gift box with four rewards. The player receives them.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowSampleReward()
    {
        var popup = MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path);
        popup.SetConfig(
            [new(RewardType.Coin, 100), new(RewardType.InfiniteHeart, 10), new(RewardType.Rake, 10), new(RewardType.Rocket, 5)],
            AnalyticsEventType.None);
    }

    [Option("Stores 2 as the device's advertising ID.", ClosesPanel = true)]
    public void B() => ABTestRepository.SaveAdvertisementId("2");

    [Option("Takes back the extra heart for visiting the web page, and sets the hearts to 4.")]
    public void SetMaxHeartTo4()
    {
        InstaHeartPref.VisitedInstaOnce = false;
        MainContainer.MetaInventory.ForgetMaxHeart();
        MainContainer.MetaInventory.Heart = 4;
    }

    /// <summary>
    /// LevelManager can be forced here because OptionPlace.Level makes the option unavailable while
    /// it is null, and RunAction then doesn't call the method. Fast_Lose relies on the same check.
    /// </summary>
    [Option("Wins this level.", OptionPlace.Level, ClosesPanel = true)]
    public void FastWin() => CoreContainer.LevelManager!.Decide(LevelOutcome.Won);

    [Option("Loses this level.", OptionPlace.Level, ClosesPanel = true)]
    public void Fast_Lose() => CoreContainer.LevelManager!.Decide(LevelOutcome.Lost);

    /// <summary>
    /// The panel closes as soon as the bot has been started, but RunAction goes on waiting for this
    /// task, so "done" appears only when the run is over.
    /// </summary>
    [Option("Lets a bot play this level to its end.", OptionPlace.Level, ClosesPanel = true)]
    public Task StartBot() => run.Wait(CoreContainer.BotAgent!.StartRunning());

    /// <summary>
    /// A category on the method wins over the one on the class, so this option is listed outside
    /// "Utilities", and its full name is DefaultGroup.En.
    /// </summary>
    [Category("Default Group"), Option("Switches the game to English.")]
    public void En() => SetLanguage(nameof(En), Localization.WembleEnglish);

    [Category("Default Group"), Option("Switches the game to Persian.")]
    public void Pe() => SetLanguage(nameof(Pe), Localization.WemblePersian);

    /// <summary>
    /// Being private keeps this helper out of the options, since only public members are collected.
    /// </summary>
    void SetLanguage(string name, string language)
    {
        run.Note(name);
        run.Get<Localization>().Language = language;
    }
}
