using Wemble.Gifts;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Meta;

public class GreetingTests
{
    sealed class Greeting(string name) : BasePopup
    {
        public string Name => name;
        protected override Component Build() => Parts.Text(name);
    }

    /// <summary>Defines four greetings, of which the second one has no dialog. One visit shows at most two greetings.</summary>
    static void GiveDialogs()
    {
        var config = Run.Current.Get<Assets>().Load<PopupPrioritesModel>("data/PopupPriorites")!;
        config.MaxPopupPerSession = 2;
        config.PopupInfo =
        [
            new("DailyReward", "test/daily"), new("Tournament", "test/missing"), new("Welcomeback", "test/welcome"),
            new("PiggyBankNew", "test/piggy"),
        ];
        foreach (var info in config.PopupInfo)
            if (info.PopupTemplatePath != "test/missing")
                Run.Current.Get<Templates>().Register(info.PopupTemplatePath, o => o.Add(new Greeting(info.PopupName)));
    }

    static string? Open => (MapScene.Popups.Top as Greeting)?.Name;

    [Fact]
    public void OneVisitShowsTwoGreetingsAndTheNextVisitTheThird()
    {
        using var map = new MapScene(GiveDialogs);
        foreach (string name in (string[])["PiggyBankNew", "Welcomeback", "Tournament", "DailyReward", "Welcomeback", "Unheard-of"])
            MetaPopupWrapper.RequestToShowPopup(name);
        Assert.Equal(["DailyReward", "Tournament", "Welcomeback", "PiggyBankNew"], MetaPopupWrapperPrefs.GetPopupList());
        Assert.Null(Open);

        map.Open();
        Assert.Equal("DailyReward", Open);
        MapScene.Popups.RemoveLastDialog();
        Assert.Equal("Welcomeback", Open);
        Assert.Equal((2, false), (WelcomeBackRewardData.RewardNumber, WelcomeBackRewardData.CanGiveReward));
        Assert.False(MetaContainer.MetaStateModel.IsMetaPopupWrapperDone);
        MapScene.Popups.RemoveLastDialog();
        Assert.Null(Open);
        Assert.True(MetaContainer.MetaStateModel.IsMetaPopupWrapperDone);

        map.Open();
        Assert.Equal("PiggyBankNew", Open);
        Assert.Equal(["Tournament"], MetaPopupWrapperPrefs.GetPopupList());  // it waits until it has a dialog
    }

    [Fact]
    public void GreetingWithoutADialogStaysStoredAndBlocksNothing()
    {
        // The greeting is requested before the map opens, as in a level.
        using var map = new MapScene(() => { GiveDialogs(); MetaPopupWrapper.RequestToShowPopup("Tournament"); });
        Assert.True(MetaContainer.MetaStateModel.IsMetaPopupWrapperDone);
        Assert.Equal(["Tournament"], MetaPopupWrapperPrefs.GetPopupList());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void GreetingIsKeptIfThePlayerStartsALevelBeforeIt(double secondsInThePanel)
    {
        using var map = new MapScene(GiveDialogs);
        MetaPopupWrapper.RequestToShowPopup("DailyReward");
        IDisposable? lesson = null;
        map.Run.Get<MapSockets>().Entered.Add(FeaturesType.Map,
            () => lesson = MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(MetaContainer.MetaHudPanel!));
        map.Open();
        map.Hand.Tap("play");
        lesson!.Dispose();
        map.Run.Play(.8 + secondsInThePanel);
        map.Hand.Tap("play");
        map.Until("the level is open", () => map.Run.Scenes.IsOpen("Game"));
        Assert.Equal(["DailyReward"], MetaPopupWrapperPrefs.GetPopupList());
    }

    [Fact]
    public void ForcedGreetingComesBeforeWaitingOnes()
    {
        using var map = new MapScene(GiveDialogs);
        MetaPopupWrapperPrefs.SaveSortedPopupList(["DailyReward", "Welcomeback"]);
        map.Open();
        MetaContainer.MetaPopupWrapper!.AddPopupForced("PiggyBankNew");
        MapScene.Popups.RemoveLastDialog();
        Assert.Equal("PiggyBankNew", Open);
        MapScene.Popups.RemoveLastDialog();
        Assert.Equal("Welcomeback", Open);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no list")]
    [InlineData("{\"a\":1}")]
    [InlineData("[\"No longer there\"]")]
    public void DamagedListOfGreetingsCountsAsEmpty(string stored)
    {
        using var map = new MapScene(() => Run.Current.Get<Prefs>().Set("Popup_Request_List", stored));
        Assert.True(MetaContainer.MetaStateModel.IsMetaPopupWrapperDone);
    }
}
