using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Meta;

public class SettingTests
{
    static void OpenSettings(MapScene map)
    {
        map.Hand.Tap("icon-settings");
        map.Run.Play(.5);
    }

    [Fact]
    public void LanguageAndSwitchesStayAfterTheGameWasKilled()
    {
        using var folder = new TempFolder();
        using (var map = new MapScene(data: folder))
        {
            OpenSettings(map);
            map.Hand.Tap("language");
            map.Run.Play(.5);
            map.Hand.Tap("English");
            map.Run.Play(.5);
            Assert.Null(MapScene.Popups.Top);
            Assert.True(map.Hand.Sees("Level 1"));
            OpenSettings(map);
            map.Hand.Tap("sound");
            map.Hand.Tap("music");
            map.Run.Play(.5);
            Assert.False(map.Run.Get<Sounds>().On);
            map.Run.Get<Prefs>().CloseWithoutSaving();  // the game is killed
        }
        using (var map = new MapScene(data: folder))
        {
            Assert.True(map.Hand.Sees("Level 1"));
            Assert.Equal((false, false), (map.Run.Get<Music>().On, map.Run.Get<Sounds>().On));
        }
    }

    [Fact]
    public void DoubleClickThatClosesTheAccountChangesNoSetting()
    {
        using var map = new MapScene();
        OpenSettings(map);
        MapScene.Popups.ShowDialog<AccountPopup>(AccountPopup.Path);
        map.Run.Play(.5);
        var place = map.Hand.PlaceOf("close");  // the switch for the sound lies behind it
        map.Hand.TapAt(place);
        map.Run.Play(.1);
        map.Hand.TapAt(place);
        Assert.True(map.Run.Get<Sounds>().On);
    }

    [Theory]
    [InlineData(null, true, "هیچ خبری وجود ندارد!")]
    [InlineData("no news", true, "هیچ خبری وجود ندارد!")]
    [InlineData("{\"newsList\":[{\"newsTitle\":\"Nowruz\",\"unknown\":1}]}", true, "Nowruz")]
    [InlineData("{\"newsList\":[{\"newsTitle\":\"Nowruz\",\"language\":\"fa\"},null]}", true, "Nowruz")]
    [InlineData("{\"newsList\":[{\"newsTitle\":\"Nowruz\",\"language\":\"en\"}]}", true, "هیچ خبری وجود ندارد!")]
    [InlineData("{\"newsList\":[{\"newsTitle\":\"Nowruz\"}]}", false, "لطفا از اتصال دستگاهتان به اینترنت مطمئن شوید!")]
    public void NewsShowWhatTheServerSentOrWhyThereAreNone(string? stored, bool isOnline, string shown)
    {
        using var map = new MapScene();
        map.Run.Get<Device>().IsOnline = isOnline;
        if (stored != null) MarketRepository.SaveMetaNewsData(stored);
        AppSettingPref.SetNewsTabNewNotifications(true);
        OpenSettings(map);
        map.Hand.Tap("خبرها");
        map.Run.Step();
        Assert.True(map.Hand.Sees(shown));
        Assert.False(AppSettingPref.GetNewsTabNewNotifications());
    }

    /// <summary>
    /// In English, both answers of this question have the same text as the button of a simple message. The Enter key must not press them.
    /// </summary>
    [Theory]
    [InlineData("fa")]
    [InlineData("en")]
    public void EnterKeyAnswersNoQuestion(string language)
    {
        using var map = new MapScene(language == "en" ? TranslationUtil.SetEnglish : null);
        int answers = 0;
        MapScene.Popups.ShowDialog<YesNoPopup>(YesNoPopup.Path)
            .SetConfig("?", () => answers++, () => answers++, () => answers++, isYesButtonDangerous: true,
            YesNoMessageType.Info, LocalizationTerms.Fixed.Answer.Confirm, LocalizationTerms.General.Utils.Ok, "");
        map.Run.Play(1);
        map.Hand.Key(EditKey.Enter);
        map.Run.Play(1);
        Assert.Equal(0, answers);
    }

    [Fact]
    public void AccountIsMarkedOnlyWhenTheSettingsOpenFirst()
    {
        using var map = new MapScene();
        Assert.Equal((true, false), (IsMarked(), IsMarked()));

        bool IsMarked()
        {
            OpenSettings(map);
            bool isMarked = MapScene.Popups.Top!.Object.FindAllBelow<Badge>().Any(badge => badge.Object.FindAbove<Button>() != null);
            MapScene.Popups.RemoveLastDialog();
            map.Run.Play(1);
            return isMarked;
        }
    }

    static void GiveAddresses()
    {
        var addresses = MetaSettingData.Current;
        (addresses.SupportEmail, addresses.HelpAddress, addresses.HelpUserSuffix) =
            ("help@wemble.example", "https://help.wemble.example/", "@players.example");
    }

    [Fact]
    public void ButtonsWithoutAnAddressAreHidden()
    {
        using var map = new MapScene(() => MetaSettingData.Current.AboutWembleInstagramLink = "");
        OpenSettings(map);
        Assert.False(map.Hand.Sees(LocalizationTerms.Meta.Popup.Setting.ContactUs.Title));
        Assert.False(map.Hand.Sees(LocalizationTerms.Meta.Popup.Setting.GiftCode));
        map.Hand.Tap("help");
        Assert.IsType<HelpPopup>(MapScene.Popups.Top);
    }

    [Fact]
    public void SecondTapRestartsTheTimeOfTheFloatingLabel()
    {
        using var map = new MapScene();
        OpenSettings(map);
        for (int taps = 0; taps < 2; taps++)
        {
            ((SettingPopup2)MapScene.Popups.Top!).ShowNotifications();
            map.Run.Play(2);
            Assert.True(map.Hand.Sees(LocalizationTerms.Meta.Popup.Setting.ComingSoon));
        }
        map.Run.Play(.3);
        Assert.False(map.Hand.Sees(LocalizationTerms.Meta.Popup.Setting.ComingSoon));
    }

    [Fact]
    public void TypingANewNameForTheCatReplacesTheOldOne()
    {
        using var map = new MapScene();
        CatProfilePrefs.SetCatName("Pashmak");
        MapScene.Popups.ShowDialog<CatProfilePopup>(CatProfilePopup.Path);
        map.Run.Play(.5);
        map.Hand.Tap("rename");
        map.Run.Play(.5);
        map.Hand.Type("Mr. Whisk");
        map.Hand.Tap("confirm");
        Assert.Equal("Mr. Whisk", CatProfilePrefs.GetCatName());
    }

    [Fact]
    public void SpecialCharactersOfTheDeviceNameAreKeptInTheMail()
    {
        using var map = new MapScene();
        map.Run.Get<Device>().Model = "Tea & Cake #1";
        string body = System.Web.HttpUtility.ParseQueryString(new Uri(SupportMail.MailtoLink("help@wemble.example")).Query)["body"]!;
        Assert.Matches(@"^\{DeviceID: .*,Device: Tea & Cake #1,.*,Host Version: .*\}$", body);
    }

    [Fact]
    public void AddressOfTheHelpPagesContainsThePlayersNumber()
    {
        using var map = new MapScene(GiveAddresses);
        OpenSettings(map);
        map.Hand.Tap("help");
        Assert.Equal("https://help.wemble.example/faq/0000@players.example/aboutwemble", map.Run.Get<Device>().LastOpenedAddress);
    }

    [Fact]
    public void TheVersionIsCopiedWithItsStore()
    {
        using var map = new MapScene();
        (BuildInfo.GetDefault().versionName, BuildInfo.GetDefault().marketType) = ("1.4.2", MarketType.Myket);
        OpenSettings(map);
        map.Hand.Tap("info");
        map.Run.Play(.5);
        map.Hand.Tap("icon-copy");
        Assert.Equal("v1.4.2s2c", map.Run.Get<Device>().Clipboard);
    }

    sealed class NoBrowser(Run run, bool saysSoLater) : Device(run)
    {
        protected override bool OpenWithSystem(string address)
        {
            if (saysSoLater) HandleOpeningFailure(address);
            return saysSoLater;
        }
    }

    [Theory]
    [InlineData("help", "https://help.wemble.example/")]
    [InlineData("help", "https://help.wemble.example/", true)]
    [InlineData("تماس با ما,ایمیل به پشتیبانی", "help@wemble.example")]
    public void AddressThatCannotBeOpenedCanBeCopied(string buttons, string address, bool isKnownLater = false)
    {
        using var map = new MapScene(() => Run.Current.Set<Device>(new NoBrowser(Run.Current, isKnownLater)));
        GiveAddresses();
        OpenSettings(map);
        foreach (string tapped in (string[])[.. buttons.Split(','), "icon-copy"])
        {
            map.Hand.Tap(tapped);
            map.Run.Play(.5);
        }
        Assert.Equal(address, map.Run.Get<Device>().Clipboard);
        Assert.True(map.Hand.Sees("کپی شد!"));
    }

    [Fact]
    public void OneOfTheTwoMapSettingsIsAlwaysChosen()
    {
        using var map = new MapScene();
        MapScene.Popups.ShowDialog<SettingQualityPopup>(SettingQualityPopup.Path);
        map.Run.Play(.5);
        foreach (var (tapped, orderBased) in (ReadOnlySpan<(string, bool)>)[("order", true), ("view", false),
            ("view", false), ("order", true)])
        {
            map.Hand.Tap(tapped);
            map.Run.Step();
            Assert.Equal(orderBased, MapDecompositionPref.IsMapDecompositionOrderBased);
        }
    }

    [Fact]
    public void SettingsShowTheAvatarThatWasJustChosen()
    {
        using var map = new MapScene();
        OpenSettings(map);
        var face = TournamentAvaterConfig.Current.avatars[^1];
        var picture = map.Run.Get<Pictures>().Of(face.Picture);
        bool IsShown() => MapScene.Popups.Top!.Object.FindAllBelow<Sprite>().Any(sprite => sprite.Picture == picture);
        Assert.False(IsShown());

        map.Hand.Tap("profile");
        TournamentPref.Avatar = face.Key;
        MapScene.Popups.RemoveAllDialogs();
        map.Run.Play(.5);
        OpenSettings(map);
        Assert.True(IsShown());
    }

    [Fact]
    public void StoryStepRequiresAValidNameForTheCat()
    {
        using var map = new MapScene();
        MapScene.Popups.ShowDialog<CatProfilePopup>(CatProfilePopup.Path).SetForcedEnterName();
        map.Run.Play(.5);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        map.Hand.Tap("name");
        map.Run.Play(.5);
        map.Hand.Tap("field");
        foreach (char _ in CatProfilePrefs.GetCatName()) map.Hand.Key(EditKey.Backspace);
        map.Hand.Type("م");
        map.Hand.Tap("confirm");
        map.Run.Play(.5);
        Assert.True(map.Hand.Sees("دست‌کم دو حرف"));
        map.Hand.Tap("go on");
        map.Run.Play(.4);
        map.Hand.Type("و");
        map.Hand.Tap("confirm");
        map.Run.Play(.5);
        Assert.True(map.Hand.Sees("مو"));
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        Assert.Null(MapScene.Popups.Top);
    }

    [Fact]
    public void CatCanKeepItsNameAndTheStoryContinues()
    {
        using var map = new MapScene();
        MapScene.Popups.ShowDialog<CatProfilePopup>(CatProfilePopup.Path).SetForcedEnterName();
        map.Run.Play(.5);
        map.Hand.Tap("go on");
        Assert.False(map.Hand.TryTap("rename"));
        map.Run.Play(2);
        Assert.Equal((null, true), (MapScene.Popups.Top, map.Run.Get<Prefs>().Has("cat_name")));
    }
}
