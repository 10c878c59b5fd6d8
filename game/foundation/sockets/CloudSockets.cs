using static Wemble.Foundation.FeaturesType;

namespace Wemble.Foundation;

public sealed class CloudSockets
{
    /// <summary>Registers a marshal. SAVE: this is the order of the payload's members, and of their restoring.</summary>
    public Socket<Action<DataMarshalManager>> Parts { get; } =
        new(FeaturesType.Inventory, MapItems, Story, Tutorials, ProgressiveOffer, MiniSeasonPass);
}
