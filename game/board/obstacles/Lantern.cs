using Wemble.Level;

namespace Wemble.Board;

/// <summary>Lanterns of a group hang together: when the last one is put out, all of them go.</summary>
[Tile(RuntimeTileType.Lantern)]
public sealed class Lantern : CellContent
{
    Puppet lantern = null!;
    Lantern[] group = [];
    int number = -1;
    bool isGone;

    public bool IsTurnedOff { get; private set; }

    public override bool CanFall => false;

    /// <summary>Of its whole group.</summary>
    public override int HitsLeft => Math.Max(1, group.Count(other => !other.IsTurnedOff));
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

    public override void SetUp(RuntimeCellInfo info) => number = info.LayerCount;

    /// <summary>By now the whole board is built.</summary>
    protected override void Started()
    {
        group = FindGroup();
        if (group.Length == 1) return;  // a chained one's neighbours may be lanterns too
        foreach (var (x, y, picture) in new[] { (1, 0, "right"), (0, -1, "top"), (1, 1, "bottom-right"), (1, -1, "top-right") })
            if (IsOfItsGroup(x, y) && !GoesRoundTheCorner(x, y)) Link(x, y, picture);
    }

    bool IsOfItsGroup(int right, int down) => Grid.GetCellAt(X + right, Y + down)?.CurrentItem is Lantern other && other.number == number;

    /// <summary>Where two straight links lead there already, a slanting one would only make a tangle.</summary>
    bool GoesRoundTheCorner(int right, int down) => right != 0 && down != 0 && (IsOfItsGroup(right, 0) || IsOfItsGroup(0, down));

    /// <summary>One under a chain hangs alone: the others don't reach it.</summary>
    Lantern[] FindGroup()
    {
        if (CurrentCell?.CurrentItem != this) return [this];
        var found = new List<Lantern> { this };
        for (int i = 0; i < found.Count; i++)
            foreach (var cell in found[i].CurrentCell?.GetNeighbours(withDiagonals: true) ?? [])
                if (cell.CurrentItem is Lantern other && other.number == number && !found.Contains(other)) found.Add(other);
        return [.. found];
    }

    /// <summary>On the common edge or corner, under both lanterns.</summary>
    void Link(int x, int y, string picture)
    {
        var link = new SceneObject("link", Content) { Position = new(x * .5f, -y * .5f, 0) };
        link.Add(new Sprite { Picture = Run.Get<Pictures>().Of($"lantern-link-{picture}"), Order = -1 });
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (!Enum.IsDefined(type)) throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such hit.");
        if (type == HitType.ReachExitPoint) return;
        if (!IsTurnedOff) TurnOff();
        if (Array.TrueForAll(group, other => other.IsTurnedOff))
            foreach (var other in group) other.HitItem(canChangeTarget: true);
    }

    void TurnOff()
    {
        IsTurnedOff = true;
        Grid.PlaySound("lantern_hit");
        Grid.Visuals.PlayEffect("lantern-out", Object.Position);
        lantern.Play("Break");
    }

    public override void HitItem(bool canChangeTarget)
    {
        if (isGone) return;
        isGone = true;
        base.HitItem(canChangeTarget);
    }

    public override void PlayHitAudio() => Grid.PlaySound("LANTERNS_RISE");

    /// <summary>Its cell is free at once: a copy lights up again and rises.</summary>
    public override void PlayHitAnimation()
    {
        Grid.Visuals.PlayEffect("lantern-gone", Object.Position);
        var copy = new SceneObject("rising lantern", Grid.BoardRoot) { Position = Object.Position };
        var rising = copy.Add(new Puppet("lantern") { Order = 1100, CastsShadow = false });
        rising.Rate = .85 + .3 * Run.VisualRandom.NextDouble();
        rising.Play("Out").OnEnd(copy.Destroy);
    }
}
