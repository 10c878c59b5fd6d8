namespace Wemble.Meta;

/// <summary>What the town looks like after so many stars: each wakes one more of its places, with all that stands there.</summary>
sealed class Restoration
{
    const int WheatStages = 5;

    readonly TownPlan plan;
    readonly Dictionary<TownElement, int> starOf = [];

    public Restoration(TownPlan plan)
    {
        this.plan = plan;
        foreach (var element in plan.Elements) starOf[element] = NumberOf(PlaceOf(element)) + 1;
    }

    public int StarsForAll => plan.Places.Length;

    /// <summary>The place that a star wakes; the first star is 1.</summary>
    public TownPlace PlaceOfStar(int star) => plan.Places[star - 1];

    /// <summary>Many things have a place of their own. Bushes, walls and the like go with their neighbours.</summary>
    TownPlace PlaceOf(TownElement element)
    {
        var own = plan.Places.Where(p => p.Name == element.Name).ToList();
        return (own.Count > 0 ? own : [.. plan.Places]).MinBy(p => MathF.Pow(p.X - element.X, 2) + MathF.Pow(p.Y - element.Y, 2))!;
    }

    int NumberOf(TownPlace place) => Array.IndexOf(plan.Places, place);

    /// <summary>The star that restores it.</summary>
    public int StarOf(TownElement element) => starOf[element];

    public bool IsShown(TownElement element, int stars)
    {
        // What stands behind the old walls is painted with the ground; the cat is awake.
        if (element.Layer == TownLayer.Outside || element.Name == "Cat") return false;
        var state = stars >= StarOf(element) ? TownState.Restored : TownState.Ruined;
        return (element.State == TownState.Always || element.State == state) && (element.Look == null || element.Look == LookOf(element.Name, stars));
    }

    /// <summary>The wheat beside the fountain sprouts while the town wakes.</summary>
    string? LookOf(string name, int stars) =>
        name == "Wheat" ? $"stage-{Math.Min(WheatStages, 1 + stars * WheatStages / StarsForAll)}" : plan.Shown.GetValueOrDefault(name);
}
