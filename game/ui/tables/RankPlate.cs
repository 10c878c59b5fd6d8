using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Shows a rank at the start of a row. The first three ranks have medals.</summary>
public sealed class RankPlate(Sprite plate, Label number) : Component
{
    const int LastRankWithMedal = 3;

    public static RankPlate Make()
    {
        var plate = Icon("rank-plain", 84);
        var number = Text("").Sized(36).OneLine();
        return Part("rank", new RankPlate(plate, number)).Size(84, 84).Holding(plate, Layers(number).Size(62, 60));
    }

    /// <param name="rank">0 if the player has no rank yet.</param>
    /// <param name="isOwn">Whether it is the player's own row.</param>
    public void Show(int rank, bool isOwn)
    {
        bool hasMedal = rank is >= 1 and <= LastRankWithMedal;
        string picture = isOwn ? "rank-own" : "rank-plain";
        if (hasMedal) picture = $"rank-{rank}";
        plate.Picture = Run.Get<Pictures>().Of(picture);
        number.Text = rank > 0 ? Digits(rank) : "–";
        if (hasMedal) number.Coloured(Theme.CreamWhite, Theme.SoftInk);
        else if (isOwn) number.Coloured(Theme.CreamWhite, Look.Normal.Outline);
        else number.Coloured(Theme.SoftInk, default);
    }
}
