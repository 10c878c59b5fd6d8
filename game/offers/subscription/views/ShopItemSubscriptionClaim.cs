using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Offers.SubscriptionParts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The card on the shop's shelf while it runs: the day's gift, or the time until the next.</summary>
sealed class ShopItemSubscriptionClaim : ShopItem_V2
{
    const float Words = 298;

    bool isAvailable;

    static TimeSpan UntilTomorrow => TimeSpan.FromDays(1) - Run.Current.Clock.Now.TimeOfDay;

    /// <summary>A grey button with the time left, which beats in the last minute.</summary>
    /// <param name="newDay">Told at midnight.</param>
    public static Button Resting(Action newDay)
    {
        var today = LocalTime.Now.Date;
        var left = Countdown(() => $"{LocalizationTerms.Shop.Subscription.Claimed} ({Extentions.GetRemainingTime(UntilTomorrow)})",
            () => LocalTime.Now.Date != today, newDay);
        left.Object.Value(1, 1.08, .5, size => left.Object.Scale = new(UntilTomorrow.TotalMinutes <= 1 ? (float)size : 1)).Loop(-1, yoyo: true);
        var button = Button(left, () => { }).Pad(20, 0).Named("resting");
        button.Usable = false;
        return button;
    }

    /// <summary>The gift may have been claimed in the dialog above.</summary>
    protected override void LateFrame()
    {
        if (isAvailable && !SubscriptionLogic.CanGetDailyReward()) Rebuild();
    }

    protected override Component Build()
    {
        isAvailable = SubscriptionLogic.CanGetDailyReward();
        var button = (isAvailable ? ClaimButton() : Resting(Rebuild)).Size(Words - 6, 88);
        var gift = Amounts(SubscriptionLogic.Config.dailyCoins, SubscriptionLogic.Config.dailyInfHeart, IsNarrow ? 46 : 44);
        var card = IsNarrow
            ? Narrow(gift, button)
            : Layers(Icon("subscription-card", 290).At(0, .5f, 12),
                Column(Theme.Inner, WhiteText(LocalizationTerms.Shop.Subscription.Title, 38, Night).Size(Words, 56), Over(LocalizationTerms.Shop.Subscription.Daily, 32), gift)
                    .Wide(Words).At(1, 0, -18, 34),
                button.At(1, 1, -17, -24)).Size(WideWidth, Height);
        return card.On(Sky).Tap(SubscriptionCardPopup.Show);
    }

    static Button ClaimButton() =>
        Button(LocalizationTerms.Shop.Subscription.Claim, ClaimRewards).Holding(Badge(() => 1, size: 44).At(1, 0, 10, -14)).Named("claim");

    static void ClaimRewards()
    {
        if (SubscriptionLogic.ClaimDailyRewards() is { } gift) GiftUnpackerPopup.Show(gift, CloseShop);
    }
}
