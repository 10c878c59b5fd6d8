using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// A row of a <see cref="Table"/>: rank, picture, name, prize and score. While the table scrolls, one row shows several players in turn.
/// </summary>
public sealed class TableRow
{
    /// <summary><c>Pitch</c> is the height of a row with the gap to the next one.</summary>
    public const float Height = 102, Pitch = 108, ZoneHeight = 54, PrizeSize = 76;

    /// <summary>The distance of the prize from the end of the row.</summary>
    public const float PrizeInset = EndPad + ScoreWidth + Gap;

    const float ScoreWidth = 190, EndPad = 26, Gap = 16;

    readonly RankPlate rank = RankPlate.Make();
    readonly Sprite prize = Icon("prize-chest-1", PrizeSize), scorePicture = Icon("cup", 54);
    readonly Label score = Text("").Sized(42).OneLine();
    readonly Label name = ExternalText("").Sized(40).To(Side.Start);
    readonly Label detail = ExternalText("").Sized(Theme.Small).Coloured(Theme.SoftInk).To(Side.Start);
    readonly Portrait face = Portrait.Make(84);

    /// <summary>The texts above and below the row, at the border of a <see cref="TableZone"/>.</summary>
    readonly Label moveDownText = ZoneLabel(ButtonLook.Danger), moveUpText = ZoneLabel(ButtonLook.Primary);
    readonly Component moveDownBorder, moveUpBorder, plate, prizePlace;

    /// <summary>The backgrounds: one for each <see cref="TableZone"/>, and as the last the one of the player's own row.</summary>
    readonly Component[] backgrounds;
    TableLine? shownLine;

    /// <summary>The part to add to a list.</summary>
    public Component Part { get; }

    /// <summary>The content of the row. Animate this one: the position of <see cref="Part"/> is set by the list.</summary>
    public Component Content { get; }

    /// <param name="prizeTapped">Called when the player taps the prize.</param>
    public TableRow(float width, Action<TableLine>? prizeTapped = null)
    {
        moveDownBorder = ZoneBorder("zone-down", moveDownText);  // stands above the first player who will move down
        moveUpBorder = ZoneBorder("zone-up", moveUpText);  // stands below the last player who will move up
        string[] backgroundPictures = ["row-plain", "row-up", "row-down", "row-own"];
        backgrounds = [.. backgroundPictures.Select(picture => Space(width, Height).On(picture))];
        prizePlace = Layers(prize).Size(PrizeSize, PrizeSize).Tap(() => prizeTapped?.Invoke(shownLine!)).Named("prize");
        plate = Layers([.. backgrounds, Cells().Size(width, Height)]).Tap(() => shownLine?.Tapped?.Invoke()).Named("line");
        Content = Column(0, moveDownBorder, plate, moveUpBorder).AtTop();
        Part = Layers(Content);  // a list sets the position of Part, and animations set the position of Content
    }

    public static float HeightOf(TableLine line) => line.ZoneWords == null ? Pitch : Pitch + ZoneHeight;

    static Picture Picture(string name) => Run.Current.Get<Pictures>().Of(name);
    static Label ZoneLabel(ButtonLook look) => Text("").Sized(32).Coloured(look.Outline).OneLine();
    static Component ZoneBorder(string arrow, Label words) => Row(14, Icon(arrow, 42), words, Icon(arrow, 42)).High(ZoneHeight);

    Component Cells() => Row(Gap,
        rank,
        face,
        Column(-8, name.Fill(), detail.Fill()).Grow(),
        prizePlace,
        Row(6, scorePicture, score.Grow()).Pad(12, 0, 14, 0).Size(ScoreWidth, 60).On(Theme.SoftInk.WithAlpha(30), 30))
        .Pad(18, 0, EndPad, 8);

    public void Show(TableLine line)
    {
        shownLine = line;
        rank.Show(line.Rank, line.IsOwn);
        face.Show(line.Face, line.IsResident);  // residents are computer players: their picture has a small leaf
        name.Text = line.Name;
        detail.Text = line.Detail;
        score.Text = Digits(line.Score);
        detail.Object.Active = line.Detail != "";
        scorePicture.Picture = line.ScorePicture ?? Picture("cup");
        prizePlace.Object.Active = line.Prize != null;
        if (line.Prize != null) prize.Picture = Picture(line.Prize.Picture);
        ShowZone(line);  // shows whether this player will move up or down, for example to another league
    }

    /// <summary>Shows the background of the row's zone, and the text at the border of the zone.</summary>
    void ShowZone(TableLine line)
    {
        int background = line.IsOwn ? backgrounds.Length - 1 : (int)line.Zone;  // one for each zone, and the last one for the own row
        for (int i = 0; i < backgrounds.Length; i++) backgrounds[i].Object.Active = i == background;
        bool isAtBorder = line.ZoneWords != null;  // only the row at the border of a zone has words
        moveDownBorder.Object.Active = isAtBorder && line.Zone == TableZone.Down;
        moveUpBorder.Object.Active = isAtBorder && line.Zone == TableZone.Up;
        var text = line.Zone == TableZone.Down ? moveDownText : moveUpText;
        text.Text = line.ZoneWords ?? "";
    }
}
