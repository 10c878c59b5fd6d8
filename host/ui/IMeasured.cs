using System.Numerics;

namespace Wemble.Host;

/// <summary>What fills a seat: text, a picture, a row of other parts.</summary>
public interface IMeasured
{
    /// <summary>The size it would like to have, at most as wide as the room where that can be helped.</summary>
    Vector2 Measure(AvailableSpace room);

    /// <summary>The size it got. Boxes place what they hold.</summary>
    void Arrange(Vector2 size);
}

/// <summary>The room that a part may take.</summary>
/// <param name="Exact">It will get just this width: what grows can already be shared out, so that texts know their lines.</param>
public readonly record struct AvailableSpace(float Width, float Height, bool Exact = false);
