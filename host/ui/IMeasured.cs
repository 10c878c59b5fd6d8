using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// A component that takes up space in the layout, such as a text, a picture or a box with other parts. In each layout it is first measured,
/// and then arranged.
/// </summary>
public interface IMeasured
{
    /// <summary>Returns the size that the component would like to have. If possible, it is not wider than the available space.</summary>
    Vector2 Measure(AvailableSpace space);

    /// <summary>Called with the size that the component got. Boxes place their parts in it.</summary>
    void Arrange(Vector2 size);
}

/// <summary>The space that a part may take up.</summary>
/// <param name="IsWidthExact">
/// Whether the part will get exactly this width. Then a row can already divide it among its growing parts, so that their texts know where
/// to break lines.
/// </param>
public readonly record struct AvailableSpace(float Width, float Height, bool IsWidthExact = false);
