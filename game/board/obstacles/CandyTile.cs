using Wemble.Level;

namespace Wemble.Board;

/// <summary>A jar that three clears of its colour open; the candy flies to the panel.</summary>
[Tile(RuntimeTileType.Candy)]
public sealed class CandyTile : CellContent
{
    const int Stages = 3;
    HitCooldown cooldown = new(frames: 20);
    Puppet jar = null!;

    /// <summary>Stages already passed.</summary>
    public int Layer { get; private set; }

    public override int HitsLeft => Stages - Layer;

    protected override void Created()
    {
        base.Created();
        jar = Content.Add(new Puppet("candy"));
    }

    /// <summary>The level names the stage it begins with: 1 is whole. With any other number it has no colour: only specials open it.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        if (info.LayerCount is >= 1 and <= Stages) (MatchType, Layer) = (info.TileColor, info.LayerCount - 1);
        if (MatchType == MatchType.None) AddPicture("candy-any");
        else jar.Skin = MatchType.ColourName();
        jar.On = MatchType != MatchType.None;
        jar.Play($"{2 * Layer + 1}", loop: false);
    }

    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (Layer >= Stages) return;
        if (type == HitType.ForceToDestructItem) Leave();
        else if (type == HitType.SpecialItem || (cooldown.TryStart(Clock) && type == HitType.NeighbourItem && colour == MatchType)) OpenFurther();
    }

    void OpenFurther()
    {
        Layer++;
        if (Layer == Stages)
        {
            Leave();
            return;
        }
        BringToFront(jar.Length($"{2 * Layer}"));
        Grid.PlaySound(Layer == 1 ? "CANDY_LID" : "CANDY_GLASS");
        Grid.Visuals.PlayEffect(Layer == 1 ? "glass-chips" : "glass-breaks", Object.Position);
        jar.Play($"{2 * Layer}", loop: false);
        jar.Queue($"{2 * Layer + 1}", loop: true);
    }

    void Leave()
    {
        Layer = Stages;
        jar.Play("5", loop: true);
        Grid.PlaySound("CANDY_TAKEN");
        Grid.Visuals.PlayEffect("ring-sparkle", Object.Position);
        Begin(FlyToTargetOrBurst("puff"));
    }
}
