namespace Tavrin.Base.Utility.DataStructures;

/// <summary>The number of a physics layer, from 1 to 31. Setting another number changes nothing.</summary>
public struct HostPhysicsLayer
{
    int layerIndex;

    public int LayerIndex
    {
        readonly get => layerIndex;
        set
        {
            if (value is >= 1 and <= 31) layerIndex = value;
        }
    }

    /// <summary>A number in which only the layer's bit is set.</summary>
    public readonly int Mask => 1 << layerIndex;
}

/// <summary>A name for a kind of objects. Setting an empty name changes nothing.</summary>
public sealed class HostTag
{
    string tag = "Untagged";

    public string Tag
    {
        get => tag;
        set
        {
            if (!string.IsNullOrEmpty(value)) tag = value;
        }
    }
}
