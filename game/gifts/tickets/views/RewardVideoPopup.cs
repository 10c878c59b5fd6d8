using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Gifts.RewardVideoLogic;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Terms = LocalizationTerms.Film.Tickets;

namespace Wemble.Gifts;

/// <summary>
/// The dialog of the garden cinema. It shows the player's tickets, and the button to watch the next video. While the player must wait for
/// that video, it shows only the time until then.
/// </summary>
public sealed class RewardVideoPopup : BasePopup
{
    public const string Path = "popups/tickets";

    const float InnerWidth = 1100, TicketSize = 200, SwayDegrees = 3;

    /// <summary>The state of the cinema that the dialog shows.</summary>
    (int Tickets, bool HasVideo) shownState;
    Component? newTicket, goldTicket;

    RewardVideoLogic Cinema => Run.Get<RewardVideoLogic>();
    protected override bool HidesUnderOtherDialogs => true;

    internal static string HeartMinutes => string.Format(CultureInfo.InvariantCulture, Terms.Minutes, Digits(GoldHeartMinutes));

    protected override void Created() => Cinema.CheckState();

    protected override void Started()
    {
        if (newTicket == null) return;

        // The ticket that the player has just earned shrinks to its normal size.
        newTicket.Object.Scale = new(1.3f, 1.3f, 1);
        newTicket.Object.ScaleTo(1, .26).With(Ease.InQuad).After(.3).OnEnd(() => PlindoAudio.Play(AudioLibrary.STAR));
    }

    protected override void Frame()
    {
        // While the dialog is open, the tickets may expire, or the next video may become available.
        Cinema.CheckState();
        bool hasChanged = shownState != (Cinema.Tickets, Cinema.HasVideo);
        if (hasChanged && !IsClosing) Rebuild();

        // The golden ticket swings.
        goldTicket.OrNullIfGone()?.Object.Angle = SwayDegrees * (float)Math.Sin(Clock.Time * 2.4);
    }

    protected override Component Build()
    {
        shownState = (Cinema.Tickets, Cinema.HasVideo);
        bool isGold = Cinema.IsVip;
        string title = isGold ? Terms.Gold : Terms.Title;
        var words = Speech(isGold ? Terms.GoldAbout : Terms.About).Sized(40).Wide(InnerWidth);
        if (!Cinema.HasVideo) return Panel(Look.Normal, title, Close, EmptyStage(isGold), words).Wide(1208);

        var stage = isGold ? GoldStage() : Stage();
        Cinema.TicketsSeen = Cinema.Tickets;
        return Panel(Look.Normal, title, Close,
            stage,
            words,
            Row(0,
                Cinema.Tickets > 0 ? ClockOf(Terms.Ends, () => Cinema.TimeLeftInCycle) : null,
                Cinema.Tickets > 0 ? Space().Grow() : null,
                WatchButton(isGold)).High(120).Named("below").Wide(Cinema.Tickets > 0 ? InnerWidth : 480)).Wide(1208);
    }

    Component EmptyStage(bool isGold) =>
        Layers(Icon(isGold ? "film-stage-gold" : "film-stage"), ClockOf(Terms.Next, () => Cinema.TimeToNextVideo));

    Component Stage() =>
        Layers(Icon("film-stage"), Row(6, [.. Each(Enumerable.Range(0, TicketsBeforeGold), TicketPlace), GoldTicketPlace()])
        .Pad(0, 10, 0, 0));

    /// <summary>The place of one ticket. It is empty if the player hasn't got the ticket yet.</summary>
    Component TicketPlace(int index)
    {
        bool hasTicket = index < Cinema.Tickets;
        var ticket = Layers(Icon(hasTicket ? "film-ticket" : "film-ticket-empty", TicketSize));
        if (hasTicket) ticket.Holding(Tick(60).At(1, 1));
        bool isNew = index == Cinema.Tickets - 1 && index >= Cinema.TicketsSeen;
        if (isNew) newTicket = ticket;
        return Column(4, ticket.High(150), Row(8, Icon("coin", 48), Amount(Digits(TicketCoins), 40)));
    }

    static Component GoldTicketPlace() =>
        Column(4, Layers(Icon("film-ticket-gold", TicketSize))
            .High(150), Row(8, Icon("heart-infinite", 52), Amount("/", 40), Icon("coin", 48)));

    Component GoldStage() => Layers(Icon("film-stage-gold"),
        Row(16, Prize("heart-infinite", HeartMinutes), goldTicket = Icon("film-ticket-gold", 330), Prize("coin", Digits(GoldCoins))));

    static Component Prize(string picture, string amount) => Column(4, Icon(picture, 124), Amount(amount, 44)).Wide(210);

    static Label Amount(string words, float size) => WhiteText(words, size, Theme.Ink);

    static Component ClockOf(string name, Func<TimeSpan> left) =>
        Row(14, Icon("clock", 64), Caption(name).OneLine(), Countdown(left, format: TimeUtil.ConvertToTextFormat).Sized(44).Wide(180))
            .Inset();

    Button WatchButton(bool isGold) =>
        Button(Row(16, Icon("badge-video", 66), Text(Terms.Watch)), LoadVideoForReward, isGold ? ButtonLook.Gold : ButtonLook.Primary)
            .Wide(480).Named("watch");

    void LoadVideoForReward()
    {
        // These videos use the lucky wheel's placement. They aren't reported, because they would count as videos of the wheel.
        bool isGold = Cinema.IsVip;
        AdvertiseFlowHelper.RequestAndShowAdv(
            new(VideoAdType.LuckyWheel, OnReward: () => ShowRewardWindow(isGold)), shouldReport: false, explainsEarlyEnd: false);
    }

    /// <param name="isGold">Whether the player had enough tickets for the golden reward when the video started.</param>
    void ShowRewardWindow(bool isGold)
    {
        var popups = MainContainer.PopupManager;
        var coins = new RewardItem(RewardType.Coin, isGold ? GoldCoins : TicketCoins);
        var debt = MainContainer.OwedRewards.Owe(GiftReports.TicketSource, coins);
        if (isGold)
        {
            Cinema.ClearCurrentData();  // the player begins again without tickets
            var choice = popups.ShowDialog<RewardVideoSelectPopup>(RewardVideoSelectPopup.Path);
            choice.OwedCoins = debt;  // the player can keep the coins, or take infinite hearts instead
        }
        else
        {
            GiftReports.TicketEarned(ticketsBefore: Cinema.Tickets);
            Cinema.SeeVideoFinished();  // adds a ticket
            popups.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(debt);
        }
        popups.RemoveDialog(this);
    }
}
