using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// A lantern that hangs together with the other lanterns of its group. A hit turns it off. When all of them are off, the whole group
/// leaves.
/// </summary>
[Tile(RuntimeTileType.Lantern)]
public sealed class Lantern : CellContent
{
    // Where a neighbour of the same group may be, and the picture of the link to it. The other four directions are drawn by the neighbours.
    static readonly (int Right, int Down, string Picture)[] linkDirections =
        [(1, 0, "right"), (0, -1, "top"), (1, 1, "bottom-right"), (1, -1, "top-right")];

    Puppet lantern = null!;
    Lantern[] group = [];
    int groupNumber = -1;
    bool isTurnedOff, isRemoved;

    public override bool CanFall => false;

    /// <summary>How many hits the whole group needs.</summary>
    public override int HitsLeft => Math.Max(1, group.Count(other => !other.isTurnedOff));

    public override void UpdateSortingLayer()
    {
        base.UpdateSortingLayer();
        SortingOrder += 5;
    }

    protected override void Created()
    {
        base.Created();
        lantern = Content.Add(new Puppet("lantern"));
    }

    public override void SetUp(RuntimeCellInfo info) => groupNumber = info.LayerCount;

    /// <summary>The group is only searched for here, because in <see cref="SetUp"/> the board isn't complete yet.</summary>
    protected override void Started()
    {
        group = FindGroup();
        if (group.Length == 1) return;  // a lantern under a chain gets no links, even if there are lanterns beside it
        foreach (var (right, down, picture) in linkDirections)
            if (HasNeighbourOfGroup(right, down)) AddLink(right, down, picture);
    }

    bool HasNeighbourOfGroup(int right, int down) =>
        Grid.GetCellAt(X + right, Y + down)?.CurrentItem is Lantern other && other.groupNumber == groupNumber;

    /// <summary>Finds all lanterns with the same number that touch each other. A lantern under a chain is a group of its own.</summary>
    Lantern[] FindGroup()
    {
        bool isUnderChain = CurrentCell?.CurrentItem != this;
        if (isUnderChain) return [this];

        var found = new List<Lantern> { this };
        for (int i = 0; i < found.Count; i++)  // the list gets longer while the loop runs
        {
            foreach (var cell in found[i].CurrentCell?.GetNeighbours(withDiagonals: true) ?? [])
            {
                var neighbour = cell.CurrentItem as Lantern;
                bool isNew = neighbour?.groupNumber == groupNumber && !found.Contains(neighbour);
                if (isNew) found.Add(neighbour!);
            }
        }
        return [.. found];
    }

    /// <summary>Draws a link on the edge or corner between this lantern and its neighbour, behind both of them.</summary>
    void AddLink(int right, int down, string picture)
    {
        var link = new SceneObject("link", Content) { Position = new(right * .5f, -down * .5f, 0) };
        link.Add(new Sprite { Picture = Run.Get<Pictures>().Of($"lantern-link-{picture}"), Order = -1 });
    }

    public override void Hit(HitType type, MatchType colour)
    {
        switch (type)
        {
            case HitType.ReachExitPoint:
                break;
            case HitType.UserMatchChain:
            case HitType.NeighbourItem:
            case HitType.SpecialItem:
            case HitType.SingleItemClick:
            case HitType.ForceToDestructItem:
                if (!isTurnedOff) TurnOff();
                bool areAllOff = Array.TrueForAll(group, other => other.isTurnedOff);
                if (areAllOff) RemoveGroup();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such hit.");
        }
    }

    void RemoveGroup()
    {
        foreach (var other in group) other.HitItem();
    }

    void TurnOff()
    {
        isTurnedOff = true;
        Grid.PlaySound("lantern_hit");
        Grid.Visuals.PlayEffect("lantern-out", Object.Position);
        lantern.Play("Break");
    }

    public override void HitItem(bool canChangeTarget = true)
    {
        if (isRemoved) return;
        isRemoved = true;
        base.HitItem(canChangeTarget);
    }

    public override void PlayHitAudio() => Grid.PlaySound("LANTERNS_RISE");

    /// <summary>Shows a lantern that lights up again and rises. It is a copy, because the lantern itself leaves its cell at once.</summary>
    public override void PlayHitAnimation()
    {
        Grid.Visuals.PlayEffect("lantern-gone", Object.Position);
        var copy = new SceneObject("rising lantern", Grid.BoardRoot) { Position = Object.Position };
        var rising = copy.Add(new Puppet("lantern") { Order = 1100, CastsShadow = false });
        rising.Rate = .85 + .3 * Run.VisualRandom.NextDouble();
        rising.Play("Out").OnEnd(copy.Destroy);
    }
}
