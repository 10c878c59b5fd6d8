using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>
/// After the golden video, the player chooses here between infinite hearts and coins. The dialog can't be closed without a choice.
/// </summary>
public sealed class RewardVideoSelectPopup : BasePopup
{
    public const string Path = "popups/tickets-choice";

    /// <summary>
    /// The coins. They are already owed, so the player gets them if the game is closed before the choice. Null after the choice.
    /// </summary>
    public Debt? OwedCoins { get; set; }

    public override bool IgnoresEnterKey => true;

    public override bool CanHandleBackButton() => false;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Film.Tickets.Choose, null,
        Row(30,
            Card("heart-infinite", RewardVideoPopup.HeartMinutes, "take hearts", isCoin: false),
            Icon("film-ticket-gold", 220),
            Card("coin", Digits(RewardVideoLogic.GoldCoins), "go on", isCoin: true))).Wide(1060);

    Component Card(string picture, string amount, string name, bool isCoin) => Column(Theme.Gap,
        Layers(Icon("reward-card", 340), Icon(picture, 190).At(.5f, .5f, 0, -42), Layers(Text(amount).Sized(50).OneLine()).Wide(250)
            .At(.5f, .5f, 0, 104)),
        Button(LocalizationTerms.Film.Tickets.Take, () => Choose(isCoin), ButtonLook.Gold).Wide(320).Named(name));

    void Choose(bool isCoin)
    {
        var gift = OwedCoins;
        if (gift == null) return;  // the player has already chosen
        OwedCoins = null;
        if (!isCoin) gift.ExchangeFor(new(RewardType.InfiniteHeart, RewardVideoLogic.GoldHeartMinutes));
        GiftReports.GoldenVideoRewardChosen(isCoin);
        MainContainer.PopupManager.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(gift);  // gives the player the gift
        MainContainer.PopupManager.RemoveDialog(this);
    }
}
