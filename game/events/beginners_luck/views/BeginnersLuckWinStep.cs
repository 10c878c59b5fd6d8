using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The win's medals fly into the chest one by one; a full chest opens.</summary>
/// <param name="shown">Gets the chest, from which a gift may come next.</param>
sealed class BeginnersLuckWinStep(LuckWin win, Action<LuckChest> shown) : BaseWinStep
{
    const float MedalSize = 150, Swing = 230;
    const double FirstAfter = .4, LookSeconds = 1, FlySeconds = .8, RiseSeconds = .4;

    readonly LuckChest chest = new(win.Chest, win.MedalsBefore, size: 300);
    readonly List<Sprite> medals = [];
    Component filled = null!;

    public override IEnumerator<Wait> Show()
    {
        View.ShowTallCard(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckInfo.Title, "hazelnut", waitsForTap: true, Content);
        shown(chest);
        yield return Wait.Frame;
        if (!chest.Object.IsGone) chest.Begin(AddMedals());
        yield return Wait.Until(() => IsSkipped);
    }

    Component Content()
    {
        int count = Math.Max(0, win.MedalsAfter - win.MedalsBefore);
        medals.AddRange(Enumerable.Range(0, count).Select(_ => Icon("luck-medal", MedalSize)).PopInTurn(FirstAfter, .15));
        var left = Countdown(() => View.Run.Get<BeginnersLuckLogic>().TimeLeft, format: TimeUtil.ConvertToTextFormat);
        return Layers(
            filled = Column(Theme.Inner, Part("chest", chest), ClockStrip(left)).Down(),
            Layers(count == 0 ? WithoutMedals() : Row(20, [.. medals])).High(MedalSize).Down(0)).High(570);
    }

    /// <summary>Luck begins with this very win, or the level took several tries: it was won all the same, so no word of what was missed.</summary>
    static RowBox WithoutMedals() =>
        Row(Theme.Gap, Icon("luck-medal", 130), Speech(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckEventUi.NextMedal).Sized(40).To(Side.Start).Wide(480));

    IEnumerator<Wait> AddMedals()
    {
        yield return Wait.Seconds(FirstAfter + LookSeconds);
        foreach (var medal in medals)
        {
            yield return Wait.For(Fly(medal));
            medal.Alpha = 0;
            yield return Wait.For(chest.AddMedal());
        }
        if (medals.Count > 0) filled.Slide(new(0, -MedalSize / 2), RiseSeconds);  // into the middle: above it is nothing any more
        if (win.Gift == null) yield break;
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        chest.Figure.Puppet.Play("open");
    }

    /// <summary>In a bow to either side, turning four times.</summary>
    Tween Fly(Sprite medal)
    {
        var way = medal.Object.Parent!.ToLocal(chest.Figure.Object.WorldPosition) - medal.Object.Position;
        var goal = new Vector2(View.Run.Get<Reading>().RightToLeft ? -way.X : way.X, -way.Y);
        float side = View.Run.VisualRandom.Next(2) == 0 ? Swing : -Swing;
        return medal.Object.Value(0, 1, FlySeconds, value =>
        {
            float t = (float)value, size = float.Lerp(1, .6f, t);
            medal.Seat().Offset = goal * t + new Vector2(side * 4 * t * (1 - t), 0);
            (medal.Object.Angle, medal.Object.Scale) = (1440 * t, new(size, size, 1));
        }).With(Ease.InOutSine);
    }
}
