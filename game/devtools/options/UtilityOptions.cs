using System.ComponentModel;
using Wemble.Gifts;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.DevTools;

[Category("Utilities")]
sealed class UtilityOptions(Run run)
{
    [Option("Hides the trigger at the window's edge; it still takes a click.")]
    public void MakeDebugPanelInvisible() => PanelSwitch.Of(run)?.IsTriggerSeen = false;

    [Option("Shows the trigger at the window's edge.")]
    public void MakeDebugPanelVisible() => PanelSwitch.Of(run)?.IsTriggerSeen = true;

    [Option("Deletes all that is stored, and starts the game anew.", NeedsConfirmation = true)]
    public void ClearPreferences()
    {
        run.Note("Clearing the preferences.");
        var prefs = run.Get<Prefs>();
        foreach (var store in new[] { prefs, prefs.Encrypted, prefs.Protected }) store.DeleteAll();
        prefs.EraseCopy();
        run.Get<Restart>().Request();
    }

    [Option("Opens this scene anew.")]
    public void RestartScene() => run.Scenes.Open(run.Scenes.Active);

    [Option("Writes a snapshot of the player beside the save.")]
    public Task SaveGameLocally() => new LocalSaveGame(run).SaveAll();

    [Option("Puts that snapshot in place of the player's progress.", NeedsConfirmation = true)]
    public async Task LoadGameLocally()
    {
        if (!await new LocalSaveGame(run).LoadAll()) run.Note("There is no snapshot yet.");
    }

    [Option("Marks the player as one who has paid.")]
    public void SetAsConvertedPlayer() => AdsAnalytics.AdjustPref.FirstPurchaseCoinSended = true;

    [Option("Opens the chest of day 2's second gift, which is credited.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowDayReward()
    {
        if (run.Get<MetaDataRepository>().FindDayModel(2)?.RewardProgressDatas is [_, var gift, ..])
            MainContainer.PopupManager.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(gift.RewardItems, AnalyticsEventType.TaskDayReward);
    }

    [Option("Opens a gift box with four goods, which are credited.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowSampleReward() => MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path)
        .SetConfig([new(RewardType.Coin, 100), new(RewardType.InfiniteHeart, 10), new(RewardType.Rake, 10), new(RewardType.Rocket, 5)], AnalyticsEventType.None);

    [Option("Stores 2 as the advertising identifier.", ClosesPanel = true)]
    public void B() => ABTestRepository.SaveAdvertisementId("2");

    [Option("Takes back the heart of the town's page, and leaves four.")]
    public void SetMaxHeartTo4()
    {
        InstaHeartPref.VisitedInstaOnce = false;
        MainContainer.MetaInventory.ForgetMaxHeart();
        MainContainer.MetaInventory.Heart = 4;
    }

    [Option("Wins this level.", OptionPlace.Level, ClosesPanel = true)]
    public void FastWin() => CoreContainer.LevelManager!.Decide(LevelOutcome.Won);

    [Option("Loses this level.", OptionPlace.Level, ClosesPanel = true)]
    public void Fast_Lose() => CoreContainer.LevelManager!.Decide(LevelOutcome.Lost);

    [Option("A bot plays this level to its end.", OptionPlace.Level, ClosesPanel = true)]
    public Task StartBot() => run.Wait(CoreContainer.BotAgent!.StartRunning());

    [Category("Default Group"), Option("The game speaks English.")]
    public void En() => Speak(nameof(En), Localization.WembleEnglish);

    [Category("Default Group"), Option("The game speaks Persian.")]
    public void Pe() => Speak(nameof(Pe), Localization.WemblePersian);

    void Speak(string name, string language)
    {
        run.Note(name);
        run.Get<Localization>().Language = language;
    }
}
