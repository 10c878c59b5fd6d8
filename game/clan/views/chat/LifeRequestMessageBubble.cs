using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// A member asks for hearts. Each teammate can give one and gets coins for it. On the player's own request the button opens the tab
/// with the messages, where the hearts can be collected.
/// </summary>
sealed class LifeRequestMessageBubble(Message message) : ChatBubble(message)
{
    Button button = null!;
    Component bar = null!, giveLabel = null!, givenLabel = null!;

    /// <summary>Explains where the hearts arrive. Only on the player's own request, and hidden until the player asks for it.</summary>
    Component? infoBubble;

    /// <summary>Fills the bar after the player has given a heart. Null while nothing moves.</summary>
    Tween? fillAnimation;

    /// <summary>How many hearts the request had right after the player has given one. 0 if the player hasn't.</summary>
    int heartsAfterMyGift;

    /// <summary>How many hearts the bar shows. While the bar moves, this is a fraction.</summary>
    float heartsInBar;
    bool isGiving;

    static int MaxHearts => ClanConfig.Hearts.MaximumNumberOfHeartsToDonate;

    /// <summary>How many coins the player gets for giving a heart.</summary>
    static int CoinsForGiving => ClanConfig.Hearts.CoinRewardOfHelp;

    /// <summary>How many hearts were given. A chat that was requested before the player's gift doesn't include it yet.</summary>
    int GivenHearts => Math.Max(Message.Sender.DonationsCount, heartsAfterMyGift);
    bool HasGiven => heartsAfterMyGift > 0 || Message.Sender.Donors.Contains(Client.Models.Me.ID);

    /// <summary>How long the bar moves after the player's gift. A fuller bar moves more slowly.</summary>
    double FillSeconds => .5 * heartsAfterMyGift;

    protected override Component Build()
    {
        heartsInBar = GivenHearts;
        bar = Bar(400, () => heartsInBar / MaxHearts, () => ClanWords.OutOf(GivenHearts, MaxHearts)).WithoutGliding();
        button = (IsOwn ? Button(LocalizationTerms.Tasks.Messages, OpenClanInboxTab).Named("to inbox") : GiveButton())
            .Pad(18, 0).Size(260, 96);
        string name = ClanWords.WithoutEmojis(Message.Sender.ProfileName);
        var head = IsOwn ? OwnHead() : RequestLine(name, LocalizationTerms.Clan.Chat.NeedsHearts, ButtonLook.Danger.Outline);
        var request = Layers(Column(2, head, Row(8, Icon("heart", 66), bar).To(Side.Start)).Fill(), infoBubble).Wide(500);
        return WithAvatar(Row(20, request, button).Pad(26, 12, 24, 22).On("chat-life"));
    }

    Component OwnHead()
    {
        var explanation = Speech(LocalizationTerms.Clan.Chat.MyRequestInfo).Sized(30).Coloured(Theme.CreamWhite);
        infoBubble = TouchDetector.HidesOnTouchElsewhere(Layers(explanation).Pad(24, 8).On(Theme.Ink, 14).Fill());
        var info = Icon("info", 44).Tap(() => infoBubble.Object.Active = true).Named("hearts info");
        return Row(12, Speech(LocalizationTerms.Clan.Chat.MyRequest).Sized(30).OneLine(), info).To(Side.Start);
    }

    Button GiveButton()
    {
        giveLabel = Row(8,
            Text(LocalizationTerms.Clan.Chat.Give).Sized(42), Icon("coin", 44), Text($"+{Digits(CoinsForGiving)}").Sized(38));
        givenLabel = Text(LocalizationTerms.Clan.Chat.Given);
        return Button(Layers(giveLabel, givenLabel), () => Run.Watch(DonateHeart(), "giving a life")).Named("give");
    }

    protected override void LateFrame()
    {
        if (button == null) return;
        if (fillAnimation == null) heartsInBar = GivenHearts;  // while fillAnimation runs, it changes heartsInBar itself
        if (IsOwn) return;  // the button then opens the inbox, and always looks the same
        bool hasGiven = HasGiven;
        bool isUsable = !hasGiven && !isGiving;
        giveLabel.Object.Active = !hasGiven;
        givenLabel.Object.Active = hasGiven;
        if (button.Usable != isUsable) button.Usable = isUsable;
    }

    async Task DonateHeart()
    {
        if (isGiving) return;
        isGiving = true;
        int heartsBefore = GivenHearts;  // if the chat is refreshed during the request, GivenHearts may already include this gift
        var failure = await ClanContainer.Current.LifeGiving.Give(Message.Sender.ID);
        isGiving = false;
        if (failure != null) ClanErrorUtilities.ShowAnimatedError(failure, button);
        else if (!IsGone) ShowMyGift(heartsBefore);
    }

    void ShowMyGift(int heartsBefore)
    {
        heartsAfterMyGift = heartsBefore + 1;
        fillAnimation = Object.Animate(heartsBefore, heartsAfterMyGift, FillSeconds, value => heartsInBar = (float)value).With(Ease.Linear);
        Object.Later(FillSeconds, () => fillAnimation = null);
        PlindoAudio.Play(AudioLibrary.COINS);
        Floating.FlyPicture("heart", button, bar);
        Floating.ShowGain("coin", CoinsForGiving, ButtonLook.Gold, button);
    }

    static void OpenClanInboxTab()
    {
        ClanPopup.RemoveAll();
        ClanPopup.Show<TaskInboxPopup>(TaskInboxPopup.Path).TryToChangeTab(InboxTabsState.InboxMessageTab);
    }
}
