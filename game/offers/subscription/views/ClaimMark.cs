using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>It is seen while the day's gift waits.</summary>
sealed class ClaimMark : View
{
    const float Side = 40;

    protected override void Created() => this.Size(Side, Side);
    protected override Component Build() => Kit.Badge(() => 1, size: Side).Named("subscription");
    protected override void LateFrame() => Inside.Active = SubscriptionLogic.CanGetDailyReward();
}
