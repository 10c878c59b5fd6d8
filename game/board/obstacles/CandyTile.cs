using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// A candy in a jar of its colour. Two clears of this colour beside it break the jar, and the third lets the candy fly to the target panel.
/// </summary>
[Tile(RuntimeTileType.Candy)]
public sealed class CandyTile : CellContent
{
    const int TotalLayers = 3;  // the jar's lid, its glass, and the candy itself
    HitCooldown cooldown = new(frames: 20);
    Puppet candy = null!;
    int lostLayers;

    public override int HitsLeft => TotalLayers - lostLayers;

    protected override void Created()
    {
        base.Created();
        candy = Content.Add(new Puppet("candy"));
    }

    /// <summary>
    /// Reads the candy's colour, and how broken its jar is, from the level. If the level gives no valid stage, the candy gets no colour,
    /// and only specials can break its jar.
    /// </summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        const int candyInWholeJar = 1, candyWithoutJar = 3;
        int stage = info.LayerCount;  // for candies, LayerCount is a stage and not a count
        if (stage is >= candyInWholeJar and <= candyWithoutJar)
        {
            MatchType = info.TileColor;
            lostLayers = stage - candyInWholeJar;
        }
        bool hasColour = MatchType != MatchType.None;
        if (hasColour) candy.Skin = MatchType.ColourName();
        else AddPicture("candy-any");
        candy.On = hasColour;  // a candy without a colour is shown by the picture alone
        candy.Play(IdleAnimation, loop: false);
    }

    // The puppet has the animations 1, 3 and 5 for the candy at rest, and between them 2 and 4 for the loss of a layer.
    string IdleAnimation => $"{2 * lostLayers + 1}";
    string LostLayerAnimation => $"{2 * lostLayers}";

    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (lostLayers >= TotalLayers) return;
        if (type == HitType.ForceToDestructItem) Leave();
        else if (type == HitType.SpecialItem) LoseLayer();
        else if (cooldown.TryStart(Clock) && type == HitType.NeighbourItem && colour == MatchType) LoseLayer();
    }

    void LoseLayer()
    {
        lostLayers++;
        if (lostLayers == TotalLayers)
        {
            Leave();
            return;
        }
        BringToFront(seconds: candy.Length(LostLayerAnimation));
        Grid.PlaySound(lostLayers == 1 ? "CANDY_LID" : "CANDY_GLASS");
        Grid.Visuals.PlayEffect(lostLayers == 1 ? "glass-chips" : "glass-breaks", Object.Position);
        candy.Play(LostLayerAnimation, loop: false);
        candy.Queue(IdleAnimation, loop: true);
    }

    void Leave()
    {
        lostLayers = TotalLayers;
        candy.Play("5", loop: true);  // the candy without its jar
        Grid.PlaySound("CANDY_TAKEN");
        Grid.Visuals.PlayEffect("ring-sparkle", Object.Position);
        Begin(FlyToTargetOrBurst("puff"));
    }
}
