using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>What the maps look like at one moment of the story, as far as the builder's checks need to know it.</summary>
sealed class TownState
{
    /// <summary>The elements that the story has changed. All others are as at the start of the story.</summary>
    readonly Dictionary<MapElement, ElementState> changedElements = [];

    /// <summary>The names that the player has entered so far, <c>$Cat</c> and <c>$User</c>.</summary>
    public SortedSet<string> Names { get; } = [];

    public ElementState this[MapElement element]
    {
        get => changedElements.GetValueOrDefault(element, new(element.IsShown));
        set => changedElements[element] = value;
    }

    public TownState Copy()
    {
        var copy = new TownState();
        foreach (var (element, state) in changedElements) copy.changedElements[element] = state;
        copy.Names.UnionWith(Names);
        return copy;
    }

    public ElementLook LookOf(MapElement element) => element.Looks[this[element].Look - 1];
    public Vector3 PlaceOf(MapElement element) => this[element].Place ?? LookOf(element).Place;

    /// <summary>Changes the town as this cue of a scene does.</summary>
    public void Apply(Cue cue)
    {
        if (cue.Kind == CueKind.AskName) Names.Add(cue.Name);
        if (cue.Element == null) return;
        var before = this[cue.Element];
        this[cue.Element] = cue.Kind switch
        {
            CueKind.Put or CueKind.Walk => before with { IsShown = true, Place = cue.To, IgnoresObstacles = cue.IgnoresObstacles },
            CueKind.Show or CueKind.Turn => before with { IsShown = true },  // the game shows everybody who moves or turns
            CueKind.Hide => before with { IsShown = false },
            CueKind.Set or CueKind.Pick => before with { IsShown = true, Look = cue.Look },
            _ => before,
        };
    }

    /// <summary>The elements that look different in the other town, or stand elsewhere.</summary>
    /// <param name="withPlacesOfPeople">False to ignore where people stand.</param>
    public IEnumerable<MapElement> Differences(TownState other, bool withPlacesOfPeople)
    {
        return changedElements.Keys.Union(other.changedElements.Keys).Where(IsDifferent);

        bool IsDifferent(MapElement element)
        {
            if (this[element].IsShown != other[element].IsShown) return true;
            if (this[element].Look != other[element].Look) return true;
            bool comparesPlace = this[element].IsShown && (withPlacesOfPeople || !element.IsPerson);
            return comparesPlace && PlaceOf(element) != other.PlaceOf(element);
        }
    }
}

/// <summary>What the story has done to one element of a map.</summary>
/// <param name="Look">The number of the element's look, from 1.</param>
/// <param name="Place">Null if the element stands where the map's plan has put it.</param>
/// <param name="IgnoresObstacles">True if the story put it there on purpose, although something else is at that place.</param>
readonly record struct ElementState(bool IsShown, int Look = 1, Vector3? Place = null, bool IgnoresObstacles = false);
