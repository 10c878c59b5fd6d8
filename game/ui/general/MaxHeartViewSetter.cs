using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>Shows how many hearts the player can have at most: now, and with the bonus of a feature.</summary>
/// <param name="currentHeartCount">The label for the present maximum, if any.</param>
/// <param name="maxHeartCount">The label for the maximum with the feature's bonus, if any.</param>
/// <param name="sentence">The text of <paramref name="maxHeartCount"/>. "{0}" in it is replaced by the number.</param>
public sealed class MaxHeartViewSetter(
    FeaturesType featuresType, Label? currentHeartCount, Label? maxHeartCount, string sentence = "{0}") : Component
{
    /// <summary>Replaces "{0}" in the label's text by the maximum of hearts with the feature's bonus.</summary>
    public static Label Fill(Label label, FeaturesType feature)
    {
        label.Object.Add(new MaxHeartViewSetter(feature, currentHeartCount: null, label, label.Text));
        return label;
    }

    protected override void Created()
    {
        var logic = Run.Get<MaxHeartLogic>();
        logic.FindOrMake(featuresType);  // without this, the feature's bonus may be missing in the maximum
        currentHeartCount?.Text = Kit.Digits(MainContainer.MetaInventory.GetMaxHeart());
        maxHeartCount?.Text = sentence.Replace("{0}", Kit.Digits(logic.GetMaxHeartWhenFeatureGetsActivated(featuresType)));
    }
}
