using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>Writes how many hearts the player can hold now, and with a feature's bonus. Either label may be left out.</summary>
public sealed class MaxHeartViewSetter(FeaturesType featuresType, Label? currentHeartCount, Label? maxHeartCount) : Component
{
    protected override void Started()
    {
        currentHeartCount?.Text = Kit.Digits(MainContainer.MetaInventory.GetMaxHeart());
        maxHeartCount?.Text = Kit.Digits(Run.Get<MaxHeartLogic>().GetMaxHeartWhenFeatureGetsActivated(featuresType));
    }
}
