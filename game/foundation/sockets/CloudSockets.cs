using static Wemble.Foundation.FeaturesType;

namespace Wemble.Foundation;

public sealed class CloudSockets
{
    /// <summary>Registers a marshal. SAVE: this is the order of the payload's members, and of their restoring.</summary>
    public Socket<Action<DataMarshalManager>> Parts { get; } =
        new(FeaturesType.Inventory, MapItems, Story, Tutorials, ProgressiveOffer, MiniSeasonPass);

    /// <summary>The name of a stored value that outlives sign-out and deletion, such as orders that were paid and not yet given.</summary>
    public Socket<string> KeysThatStay { get; } = new();
}
