using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>The row of every table: rank, face, name, prize, score. It can show one line after another.</summary>
public sealed class TableRow
{
    public const float Height = 102, Pitch = 108, ZoneHeight = 54, PrizeSize = 76;

    /// <summary>From the row's far end to its prize.</summary>
    public const float PrizeInset = EndPad + ScoreWidth + Gap;

    const float ScoreWidth = 190, EndPad = 26, Gap = 16;

    readonly RankPlate rank = RankPlate.Make();
    readonly Sprite prize = Icon("prize-chest-1", PrizeSize), counted = Icon("cup", 54);
    readonly Label score = Text("").Sized(42).OneLine();
    readonly Label name = ExternalText("").Sized(40).To(Side.Start), detail = ExternalText("").Sized(Theme.Small).Coloured(Theme.SoftInk).To(Side.Start);
    readonly Portrait face = Portrait.Make(84);
    readonly Label aboveWords = ZoneLabel(ButtonLook.Danger), belowWords = ZoneLabel(ButtonLook.Primary);
    readonly Component above, below, plate, prizePlace;
    readonly Component[] plates;
    TableLine? line;

    public Component Part { get; }

    /// <summary>Moves and fades; the list owns the place of <see cref="Part"/>.</summary>
    public Component Body { get; }

    /// <summary>Only inside a view's building, like every part.</summary>
    public TableRow(float width, Action<TableLine>? prizeTapped = null)
    {
        above = ZoneLine("zone-down", aboveWords);
        below = ZoneLine("zone-up", belowWords);
        plates = [.. ((string[])["row-plain", "row-up", "row-down", "row-own"]).Select(picture => Space(width, Height).On(picture))];
        prizePlace = Layers(prize).Size(PrizeSize, PrizeSize).Tap(() => prizeTapped?.Invoke(line!)).Named("prize");
        plate = Layers([.. plates, Cells().Size(width, Height)]).Tap(() => line?.Tapped?.Invoke()).Named("line");
        Body = Column(0, above, plate, below).Down(0);
        Part = Layers(Body);
    }

    public static float HeightOf(TableLine line) => line.ZoneWords == null ? Pitch : Pitch + ZoneHeight;

    static Picture Picture(string name) => Run.Current.Get<Pictures>().Of(name);
    static Label ZoneLabel(ButtonLook look) => Text("").Sized(32).Coloured(look.Outline).OneLine();
    static Component ZoneLine(string arrow, Label words) => Row(14, Icon(arrow, 42), words, Icon(arrow, 42)).High(ZoneHeight);

    Component Cells() => Row(Gap,
        rank,
        face,
        Column(-8, name.Fill(), detail.Fill()).Grow(),
        prizePlace,
        Row(6, counted, score.Grow()).Pad(12, 0, 14, 0).Size(ScoreWidth, 60).On(Theme.SoftInk.WithAlpha(30), 30)).Pad(18, 0, EndPad, 8);

    public void Show(TableLine shown)
    {
        line = shown;
        rank.Show(shown.Rank, shown.IsOwn);
        face.Show(shown.Face, shown.IsResident);
        (name.Text, detail.Text, score.Text) = (shown.Name, shown.Detail, Digits(shown.Score));
        detail.Object.Active = shown.Detail != "";
        counted.Picture = shown.ScorePicture ?? Picture("cup");
        prizePlace.Object.Active = shown.Prize != null;
        if (shown.Prize != null) prize.Picture = Picture(shown.Prize.Picture);
        ShowZone(shown);
    }

    void ShowZone(TableLine shown)
    {
        int look = shown.IsOwn ? plates.Length - 1 : (int)shown.Zone;
        for (int i = 0; i < plates.Length; i++) plates[i].Object.Active = i == look;
        above.Object.Active = shown is { Zone: TableZone.Down, ZoneWords: not null };
        below.Object.Active = shown is { Zone: TableZone.Up, ZoneWords: not null };
        (shown.Zone == TableZone.Down ? aboveWords : belowWords).Text = shown.ZoneWords ?? "";
    }
}
