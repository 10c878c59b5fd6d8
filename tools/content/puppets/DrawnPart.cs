using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>A part of a puppet's drawing. It has a picture for each of its looks: open and closed eyes, for example.</summary>
/// <param name="Pivot">The point around which the part turns. Null if the drawing doesn't say it.</param>
/// <param name="Parent">
/// The name of the part in whose group this one is drawn. It moves together with that one. Empty if there is none.
/// </param>
sealed record DrawnPart(string Name, Vector2? Pivot, string Parent)
{
    /// <summary>
    /// The picture of each look, by the look's name: the SVG text of the whole drawing without all other parts. The normal look has an
    /// empty name.
    /// </summary>
    public Dictionary<string, string> SvgByLook { get; } = [];

    /// <summary>
    /// The name without <c>~</c>. The shapes of a group may be several parts, <c>body</c> and <c>body~</c>, because something else is drawn
    /// between them. One bone moves them all.
    /// </summary>
    public string BaseName => Name.Split('~')[0];
}
