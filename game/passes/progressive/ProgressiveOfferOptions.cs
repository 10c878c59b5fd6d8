using System.ComponentModel;

namespace Wemble.Passes;

/// <summary>The options for the progressive offer in the developers' panel. The peacock is the offer's prize.</summary>
[Category("Peacock")]
sealed class ProgressiveOfferOptions(Func<ProgressiveOfferContainer> offer)
{
    [Option("The state of the peacock's offer.")]
    public string PeacockState => $"{offer().ActivationState}, segment {offer().StoredOffer.StartSegmentID}";

    [Option("Starts the peacock's offer again, even if it was completed.")]
    public void BeginPeacockAnew()
    {
        offer().PersistentDataModel.History.Clear();
        offer().StoredOffer = new();
        offer().Save();
        offer().UpdateClientActivationModel();
    }
}
