using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>Writes how many hearts the player can hold now, and with a feature's bonus. Either label may be left out.</summary>
/// <param name="sentence">The number with the bonus stands in it for "{0}".</param>
public sealed class MaxHeartViewSetter(FeaturesType featuresType, Label? currentHeartCount, Label? maxHeartCount, string sentence = "{0}") : Component
{
    /// <summary>The label's own words are the sentence.</summary>
    public static Label Fill(Label label, FeaturesType feature)
    {
        label.Object.Add(new MaxHeartViewSetter(feature, null, label, label.Text));
        return label;
    }

    protected override void Created()
    {
        var logic = Run.Get<MaxHeartLogic>();
        logic.FindOrMake(featuresType);
        currentHeartCount?.Text = Kit.Digits(MainContainer.MetaInventory.GetMaxHeart());
        maxHeartCount?.Text = sentence.Replace("{0}", Kit.Digits(logic.GetMaxHeartWhenFeatureGetsActivated(featuresType)));
    }
}
