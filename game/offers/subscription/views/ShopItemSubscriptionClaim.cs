using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Offers.SubscriptionParts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>
/// The subscription card on the shop's shelf, while the player has one. It gives the day's gift, or shows the time until the next one.
/// </summary>
sealed class ShopItemSubscriptionClaim : ShopItem_V2
{
    const float TextWidth = 298;

    bool hasGift;

    static TimeSpan TimeUntilMidnight => TimeSpan.FromDays(1) - Run.Current.Clock.Now.TimeOfDay;

    /// <summary>Makes a disabled button with the time until the next gift. In the last minute, the time pulsates.</summary>
    public static Button WaitingButton(Action onMidnight)
    {
        var today = LocalTime.Now.Date;
        var countdown = Countdown(
            () => $"{LocalizationTerms.Shop.Subscription.Claimed} ({Extentions.GetRemainingTime(TimeUntilMidnight)})",
            isTimeUp: () => LocalTime.Now.Date != today, onTimeUp: onMidnight);
        countdown.Object.Animate(1, 1.08, seconds: .5, Pulsate).Loop(-1, yoyo: true);
        var button = Button(countdown, () => { }).Pad(20, 0).Named("resting");
        button.Usable = false;
        return button;

        void Pulsate(double scale) => countdown.Object.Scale = new(TimeUntilMidnight.TotalMinutes <= 1 ? (float)scale : 1);
    }

    /// <summary>Updates the card if the player has claimed the gift in the dialog.</summary>
    protected override void LateFrame()
    {
        if (hasGift && !SubscriptionLogic.CanGetDailyReward()) Rebuild();
    }

    protected override Component Build()
    {
        hasGift = SubscriptionLogic.CanGetDailyReward();
        var button = (hasGift ? ClaimButton() : WaitingButton(Rebuild)).Size(TextWidth - 6, 88);
        var gift = Amounts(SubscriptionLogic.Config.dailyCoins, SubscriptionLogic.Config.dailyInfHeart, IsNarrow ? 46 : 44);
        var card = IsNarrow ? NarrowCard(gift, button) : WideCard(gift, button);
        return card.On(Sky).Tap(SubscriptionCardPopup.Show);
    }

    static LayersBox WideCard(Component gift, Component button) => Layers(
        Icon("subscription-card", 290).At(0, .5f, 12),
        Column(Theme.Inner,
            WhiteText(LocalizationTerms.Shop.Subscription.Title, 38, Night).Size(TextWidth, 56),
            GoldText(LocalizationTerms.Shop.Subscription.Daily, 32),
            gift).Wide(TextWidth).At(1, 0, -18, 34),
        button.At(1, 1, -17, -24)).Size(WideWidth, Height);

    static Button ClaimButton() =>
        Button(LocalizationTerms.Shop.Subscription.Claim, ClaimRewards).Holding(Badge(() => 1, size: 44).At(1, 0, 10, -14)).Named("claim");

    static void ClaimRewards()
    {
        if (SubscriptionLogic.ClaimDailyRewards() is { } gift) GiftUnpackerPopup.Show(gift, CloseShop);
    }
}
