using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Where everything in the garden town stands: content/data/town.json. Counted in tiles from the fountain, x to the lower right
/// and y to the lower left of the screen.
/// </summary>
public sealed class TownPlan
{
    public required TownArea[] Areas { get; set; }

    /// <summary>In the order in which stars wake them.</summary>
    public required TownPlace[] Places { get; set; }

    /// <summary>The look that an element has while nobody has chosen one.</summary>
    public required Dictionary<string, string> Shown { get; set; }
    public required Dictionary<string, Dictionary<string, TownLook>> Looks { get; set; }
    public required TownElement[] Elements { get; set; }
}

/// <summary>Opened together on one day of the story.</summary>
public sealed record TownArea(int Id, string Fa, string En, int Day, int[] Rect);

/// <param name="Name">Of the thing that it is about; none: of what stands nearest.</param>
/// <param name="Reach">How far around it the ground turns green, in tiles.</param>
public sealed record TownPlace(float X, float Y, string? Name = null, float Reach = 2.4f)
{
    /// <summary>What its star does there, in the player's language.</summary>
    public string Job => Run.Current.Get<Localization>().Get($"Meta/Town/Job/{Name ?? "Lawn"}");
}

public sealed record TownLook(string Fa, string Note);

/// <param name="Name">Pictures of one name are one thing in several states and looks.</param>
/// <param name="Area">-1: behind the old walls.</param>
/// <param name="Z">Its height above the ground, in tiles.</param>
/// <param name="Depth">Draws it before others that stand at the same place.</param>
public sealed record TownElement(string Name, string File, float X, float Y, int Area, TownState State, string? Look = null,
    TownLayer Layer = TownLayer.Standing, float Z = 0, float Depth = 0, float Scale = 1, bool Flip = false);

/// <summary>When a picture shows: before or after the repair, until its area opens, once it was found, in a scene alone.</summary>
public enum TownState { Always, Ruined, Restored, Closed, Found, Scene }

public enum TownLayer { Standing, Ground, Outside, Air, Walls, Windows, Roof }
