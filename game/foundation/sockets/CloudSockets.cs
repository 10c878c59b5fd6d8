using System.IO.Enumeration;
using static Wemble.Foundation.FeaturesType;

namespace Wemble.Foundation;

public sealed class CloudSockets
{
    readonly List<string> staying = [];

    /// <summary>Registers a marshal. SAVE: this is the order of the payload's members, and of their restoring.</summary>
    public Socket<Action<DataMarshalManager>> Parts { get; } =
        new(FeaturesType.Inventory, MapItems, Story, Tutorials, ProgressiveOffer, MiniSeasonPass);

    /// <summary>The garden is about to be uploaded: from then on another computer may go on from it, and do what was still to be done here.</summary>
    public Socket<Action> BeforeGardenUpload { get; } = new();

    /// <summary>The garden is about to be erased here. True: the server holds all of it.</summary>
    public Socket<Action<bool>> BeforeGardenErased { get; } = new();

    /// <summary>The player keeps the garden that is here now instead of another: told with the encrypted texts of that one.</summary>
    public Socket<Action<IReadOnlyDictionary<string, string>>> OtherGardenDiscarded { get; } = new();

    /// <summary>
    /// Names of stored values that are no part of the garden, because they belong to this machine or are copies of what a server sends.
    /// They are never uploaded nor overwritten by a garden that comes here, and they outlive sign-out and deletion. All others travel.
    /// </summary>
    /// <param name="names">A star stands for anything.</param>
    public void ExcludeFromGarden(params ReadOnlySpan<string> names) => staying.AddRange(names);

    public bool IsExcludedFromGarden(string name) => staying.Exists(pattern => FileSystemName.MatchesSimpleExpression(pattern, name, ignoreCase: false));
}
