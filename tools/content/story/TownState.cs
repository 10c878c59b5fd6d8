using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>The maps at one moment of the story, as far as the checks care.</summary>
sealed class TownState
{
    readonly Dictionary<MapElement, Standing> changed = [];

    /// <summary>The names that the player has given.</summary>
    public SortedSet<string> Names { get; } = [];

    public Standing this[MapElement element]
    {
        get => changed.GetValueOrDefault(element, new(element.IsShown));
        set => changed[element] = value;
    }

    public TownState Copy()
    {
        var copy = new TownState();
        foreach (var (element, standing) in changed) copy.changed[element] = standing;
        copy.Names.UnionWith(Names);
        return copy;
    }

    public ElementLook LookOf(MapElement element) => element.Looks[this[element].Look - 1];
    public Vector3 PlaceOf(MapElement element) => this[element].Place ?? LookOf(element).Place;

    public void Apply(Cue cue)
    {
        if (cue.Kind == CueKind.Name) Names.Add(cue.Name);
        if (cue.Element is not { } element) return;
        var was = this[element];
        this[element] = cue.Kind switch
        {
            CueKind.Put or CueKind.Walk => was with { IsShown = true, Place = cue.To, Through = cue.Through },
            CueKind.Show or CueKind.Turn => was with { IsShown = true },
            CueKind.Hide => was with { IsShown = false },
            CueKind.Set or CueKind.Pick => was with { IsShown = true, Look = cue.Look },
            _ => was,
        };
    }

    /// <summary>Those that look otherwise in the other town. Where a person was left makes no other town.</summary>
    public IEnumerable<MapElement> Differences(TownState other, bool withPeoplesPlaces) => changed.Keys.Union(other.changed.Keys).Where(element =>
        this[element].IsShown != other[element].IsShown || this[element].Look != other[element].Look
        || this[element].IsShown && (withPeoplesPlaces || !element.IsPerson) && PlaceOf(element) != other.PlaceOf(element));
}

/// <param name="Place">Null: where its look stands in the plan.</param>
/// <param name="Through">It was put there regardless of the ground.</param>
readonly record struct Standing(bool IsShown, int Look = 1, Vector3? Place = null, bool Through = false);
