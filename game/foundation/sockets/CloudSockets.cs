using System.IO.Enumeration;
using static Wemble.Foundation.FeaturesType;

namespace Wemble.Foundation;

/// <summary>
/// How features take part in the cloud save. The garden is the player's progress, as it is saved to the cloud and loaded on other
/// computers.
/// </summary>
public sealed class CloudSockets
{
    readonly List<string> excludedNames = [];

    /// <summary>
    /// Each plug registers what a feature adds to the cloud save. SAVE: the parts are written and restored in this order.
    /// </summary>
    public Socket<Action<DataMarshalManager>> Parts { get; } =
        new(FeaturesType.Inventory, MapItems, Story, Tutorials, ProgressiveOffer, MiniSeasonPass);

    /// <summary>
    /// Called before the garden is uploaded. Another computer may load it afterwards, and send the same scores to a contest as this one.
    /// Contests must prepare for that here.
    /// </summary>
    public Socket<Action> BeforeGardenUpload { get; } = new();

    /// <summary>Called before the garden is erased on this computer. The argument is true if the server has saved all of it.</summary>
    public Socket<Action<bool>> BeforeGardenErased { get; } = new();

    /// <summary>
    /// Called when the player had two different gardens and one of them has been discarded. The argument holds the texts from
    /// <see cref="Prefs.Encrypted"/> of the discarded garden, by name.
    /// </summary>
    public Socket<Action<IReadOnlyDictionary<string, string>>> OtherGardenDiscarded { get; } = new();

    /// <summary>
    /// Excludes stored values from the garden, because they belong to this computer or are copies of what a server sends. They are never
    /// uploaded, a garden from the cloud doesn't overwrite them, and they remain after a sign-out. All other stored values are part of the
    /// garden.
    /// </summary>
    /// <param name="names">The names of the values. A star stands for any text.</param>
    public void ExcludeFromCloudSave(params ReadOnlySpan<string> names) => excludedNames.AddRange(names);

    public bool IsExcludedFromCloudSave(string name) =>
        excludedNames.Exists(pattern => FileSystemName.MatchesSimpleExpression(pattern, name, ignoreCase: false));
}
