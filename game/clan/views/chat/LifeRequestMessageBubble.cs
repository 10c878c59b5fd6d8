using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A request for lives: another's can be answered once, the player's own leads to the inbox.</summary>
sealed class LifeRequestMessageBubble(Message message) : ChatBubble(message)
{
    const double FillSecondsALife = .5;

    Button button = null!;
    Component bar = null!, price = null!, given = null!;
    Tween? filling;
    int withMyGift;
    float fill;
    bool isGiving;

    static int Most => ClanConfig.Hearts.MaximumNumberOfHeartsToDonate;
    static int Coins => ClanConfig.Hearts.CoinRewardOfHelp;

    /// <summary>A list that was under way during the gift doesn't know of it yet.</summary>
    int Count => Math.Max(Message.Sender.DonationsCount, withMyGift);
    bool HasGiven => withMyGift > 0 || Message.Sender.Donors.Contains(Client.Models.Me.ID);

    protected override Component Build()
    {
        fill = Count;
        bar = Bar(400, () => fill / Most, () => ClanWords.OutOf(Count, Most)).WithoutGliding();
        button = (IsOwn ? Button(LocalizationTerms.Clan.Chat.ToInbox, OpenClanInboxTab).Named("to inbox") : GiveButton()).Pad(18, 0).Size(260, 96);
        var head = IsOwn ? OwnHead() : Wish(LocalizationTerms.Clan.Chat.NeedsHearts, ButtonLook.Danger.Outline);
        return WithFace(Row(20, Column(2, head, Row(8, Icon("heart", 66), bar).To(Side.Start)).Wide(500), button).Pad(26, 12, 24, 22).On("chat-life"));
    }

    Component OwnHead()
    {
        var info = Icon("info", 44);
        info.Tap(() => ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Chat.MyRequestInfo, info, holdSeconds: 2));
        return Row(12, Speech(LocalizationTerms.Clan.Chat.MyRequest).Sized(30).OneLine(), info).To(Side.Start);
    }

    Button GiveButton() => Button(
        Layers(price = Row(8, Text(LocalizationTerms.Clan.Chat.Give).Sized(42), Icon("coin", 44), Text($"+{Digits(Coins)}").Sized(38)), given = Text(LocalizationTerms.Clan.Chat.Given)),
        () => Run.Watch(DonateHeart(), "giving a life")).Named("give");

    protected override void LateFrame()
    {
        if (button == null) return;
        if (filling == null) fill = Count;
        if (IsOwn) return;
        bool hasGiven = HasGiven, isUsable = !hasGiven && !isGiving;
        (price.Object.Active, given.Object.Active) = (!hasGiven, hasGiven);
        if (button.Usable != isUsable) button.Usable = isUsable;
    }

    async Task DonateHeart()
    {
        if (isGiving) return;
        isGiving = true;
        int before = Count;
        var failure = await ClanContainer.Current.LifeGiving.Give(Message.Sender.ID);
        isGiving = false;
        if (failure != null) ClanErrorUtilities.ShowAnimatedError(failure, button);
        else if (!IsGone) ShowGift(before);
    }

    void ShowGift(int before)
    {
        withMyGift = before + 1;
        filling = Object.Value(before, withMyGift, FillSecondsALife * withMyGift, lives => fill = (float)lives).With(Ease.Linear);
        Object.Later(FillSecondsALife * withMyGift, () => filling = null);
        PlindoAudio.Play(AudioLibrary.COINS);
        Floating.Fly("heart", button, bar);
        Floating.Gain("coin", Coins, ButtonLook.Gold, button);
    }

    static void OpenClanInboxTab()
    {
        ClanPopup.RemoveAll();
        ClanPopup.Show<TaskInboxPopup>(TaskInboxPopup.Path).TryToChangeTab(InboxTabsState.InboxMessageTab);
    }
}
