namespace Wemble.ContentBuilder;

/// <summary>
/// All elements of both maps. The <see cref="PlanStep"/> adds those of the maps' plans. The <see cref="ScriptStep"/> adds people and props,
/// and notes who walks and speaks. The <see cref="MapStep"/> then writes the maps' tables from these elements.
/// </summary>
sealed class MapElements
{
    /// <summary>The name of the placeholder with which all prizes are loaded, wherever they stand.</summary>
    public const string EventArea = "EventArea";

    readonly List<MapElement> elements = [];

    public IReadOnlyList<MapElement> Elements => elements;

    /// <summary>
    /// Things that players won in older events. They are drawn on the map, but aren't among the <see cref="Elements"/>, which are listed in
    /// its tables.
    /// </summary>
    public List<MapElement> OldEventItems { get; } = [];
    public List<MapPlan> Plans { get; } = [];
    public Footprints Footprints { get; } = new();

    public MapPlan Plan(int map) => Plans.First(plan => plan.Map == map);

    /// <returns>
    /// The name of the element that stands for an area until the area is loaded. The days of the story name it to have the area loaded.
    /// </returns>
    public static string PlaceholderName(int area) => $"Ruins.{area}";

    public MapElement Add(MapElement element)
    {
        elements.Add(element);
        return element;
    }

    public MapElement? Find(string name) => elements.Find(element => element.Name == name);

    /// <returns>
    /// The element with this name, or all elements that share it: <c>Lamps.2</c> is one lamp, <c>Lamps</c> are all. Empty if there is none.
    /// </returns>
    public IReadOnlyList<MapElement> Named(string name)
    {
        var element = Find(name);
        if (element != null) return [element];
        return elements.FindAll(other => other.Name.StartsWith($"{name}.", StringComparison.Ordinal));
    }

    public Footprint FootprintOf(ElementLook look) =>
        look.Kind is LookKind.Picture or LookKind.Puppet ? Footprints.Of(look.File, look.Scale) : default;
}
