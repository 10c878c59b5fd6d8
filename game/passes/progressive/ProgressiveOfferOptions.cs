using System.ComponentModel;

namespace Wemble.Passes;

sealed class ProgressiveOfferOptions(Func<ProgressiveOfferContainer> offer)
{
    const string Group = "Peacock";

    [Category(Group)] public string State => $"{offer().ActivationState}, segment {offer().Active.StartSegmentID}";

    /// <summary>A completed offer runs again too.</summary>
    [Category(Group)]
    public void BeginAnew()
    {
        offer().PersistentDataModel.History.Clear();
        offer().PersistentDataModel.ActiveData = new();
        offer().Save();
        offer().UpdateClientActivationModel();
    }
}
