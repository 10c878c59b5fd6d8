using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>A badge on the map's coin counter. It is visible while the player can claim the subscription card's gift.</summary>
sealed class ClaimMark : View
{
    const float Side = 40;

    protected override void Created() => this.Size(Side, Side);
    protected override Component Build() => Kit.Badge(() => 1, size: Side).Named("subscription");
    protected override void LateFrame() => Inside.Active = SubscriptionLogic.CanGetDailyReward();
}
