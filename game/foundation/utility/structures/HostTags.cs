namespace Tavrin.Base.Utility.DataStructures;

/// <summary>One of the layers 1 to 31; anything else leaves it as it was.</summary>
public struct HostPhysicsLayer
{
    int layerIndex;

    public int LayerIndex
    {
        readonly get => layerIndex;
        set => layerIndex = value is >= 1 and <= 31 ? value : layerIndex;
    }

    public readonly int Mask => 1 << layerIndex;
}

/// <summary>A name for objects of a kind; it is never empty.</summary>
public sealed class HostTag
{
    string tag = "Untagged";

    public string Tag
    {
        get => tag;
        set => tag = string.IsNullOrEmpty(value) ? tag : value;
    }
}
