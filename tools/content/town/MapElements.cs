namespace Wemble.ContentBuilder;

/// <summary>
/// Everything on the maps that has a name. The plans fill it (<see cref="PlanStep"/>), the story adds its people and props and says who
/// walks and speaks, and <see cref="MapStep"/> writes the map's assets from it.
/// </summary>
sealed class MapElements
{
    public const string EventArea = "EventArea";

    readonly List<MapElement> all = [];

    public IReadOnlyList<MapElement> All => all;

    /// <summary>The looks of the older items: they are in the scenery and in no table.</summary>
    public List<MapElement> Items { get; } = [];
    public List<MapPlan> Plans { get; } = [];
    public Footprints Footprints { get; } = new();

    public MapPlan Plan(int map) => Plans.First(p => p.Map == map);

    /// <summary>The area's main element: what a day names to have the area loaded.</summary>
    public static string MainOf(int area) => $"Ruins.{area}";

    public MapElement Add(MapElement element)
    {
        all.Add(element);
        return element;
    }

    public MapElement? Find(string name) => all.Find(e => e.Name == name);

    /// <summary><c>Lamps.2</c> is the second of that name, <c>Lamps</c> all of them. Empty when there is none.</summary>
    public IReadOnlyList<MapElement> Named(string name) =>
        Find(name) is { } one ? [one] : all.FindAll(e => e.Name.StartsWith($"{name}.", StringComparison.Ordinal));

    public Footprint FootprintOf(ElementLook look) =>
        look.Kind is LookKind.Picture or LookKind.Puppet ? Footprints.Of(look.File, look.Scale) : default;
}
