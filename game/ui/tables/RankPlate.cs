using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A rank at the start of a row; the first three wear medals.</summary>
public sealed class RankPlate(Sprite plate, Label number) : Component
{
    const int Medals = 3;

    public static RankPlate Make()
    {
        var (plate, number) = (Icon("rank-plain", 84), Text("").Sized(36).OneLine());
        return Part("rank", new RankPlate(plate, number)).Size(84, 84).Holding(plate, Layers(number).Size(62, 60));
    }

    /// <param name="rank">0: none.</param>
    public void Show(int rank, bool isOwn)
    {
        bool hasMedal = rank is >= 1 and <= Medals;
        plate.Picture = Run.Get<Pictures>().Of(hasMedal ? $"rank-{rank}" : isOwn ? "rank-own" : "rank-plain");
        number.Text = rank > 0 ? Digits(rank) : "–";
        if (hasMedal || isOwn) number.Coloured(Theme.CreamWhite, hasMedal ? Theme.SoftInk : Look.Normal.Outline);
        else number.Coloured(Theme.SoftInk, default);
    }
}
