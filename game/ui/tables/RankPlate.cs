using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Shows a rank at the start of a row. The first three ranks have medals.</summary>
public sealed class RankPlate(Sprite plate, Label number) : Component
{
    public static RankPlate Make()
    {
        var plate = Icon("rank-plain", 84);
        var number = Text("").Sized(36).OneLine();
        return Part("rank", new RankPlate(plate, number)).Size(84, 84).Holding(plate, Layers(number).Size(62, 60));
    }

    /// <param name="rank">0 if the player has no rank yet.</param>
    /// <param name="isOwn">Whether it is the player's own row.</param>
    public void Show(int rank, bool isOwn) => Show(rank > 0 ? FormattableString.Invariant($"{rank:#,0}") : "–", isOwn);

    /// <summary>Shows a rank as a server has written it.</summary>
    public void Show(string rank, bool isOwn)
    {
        bool hasMedal = rank is "1" or "2" or "3";
        string picture = isOwn ? "rank-own" : "rank-plain";
        if (hasMedal) picture = $"rank-{rank}";
        plate.Picture = Run.Get<Pictures>().Of(picture);
        number.Text = PersianUtil.ToLocalizeNumbers(rank);
        if (hasMedal) number.Coloured(Theme.CreamWhite, Theme.SoftInk);
        else if (isOwn) number.Coloured(Theme.CreamWhite, Look.Normal.Outline);
        else number.Coloured(Theme.SoftInk, default);
    }
}
