using System.ComponentModel;

namespace Wemble.Passes;

[Category("Peacock")]
sealed class ProgressiveOfferOptions(Func<ProgressiveOfferContainer> offer)
{
    [Option("Where the peacock's offer stands.")]
    public string PeacockState => $"{offer().ActivationState}, segment {offer().Active.StartSegmentID}";

    [Option("The peacock's offer begins anew, also one that was completed.")]
    public void BeginPeacockAnew()
    {
        offer().PersistentDataModel.History.Clear();
        offer().PersistentDataModel.ActiveData = new();
        offer().Save();
        offer().UpdateClientActivationModel();
    }
}
