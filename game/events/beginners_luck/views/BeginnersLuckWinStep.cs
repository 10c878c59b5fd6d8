using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>A step of the win dialog: the new medals fly into the chest one by one. If that fills the chest, it opens.</summary>
sealed class BeginnersLuckWinStep(LuckWin win) : BaseWinStep
{
    const float MedalSize = 150, ArcWidth = 230;
    const double FirstMedalDelay = .4, DipSeconds = .3, LookSeconds = 1, FlySeconds = .8, FadeSeconds = .3, RiseSeconds = .4;

    readonly List<Sprite> medals = [];
    Component chestWithClock = null!;

    public LuckChest Chest { get; } = new(win.ChestIndex, win.MedalsBefore, size: 300);

    public override IEnumerator<Wait> Show()
    {
        string title = LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckInfo.Title;
        View.ShowTallCard(title, characterBesideCard: "hazelnut", waitsForTap: true, Content);
        yield return Wait.Frame;  // until the card is built, with the chest in it
        if (!Chest.Object.IsGone) Chest.Begin(AddMedals());
        yield return Wait.Until(() => IsSkipped);
    }

    Component Content()
    {
        int count = Math.Max(0, win.MedalsAfter - win.MedalsBefore);
        medals.AddRange(Enumerable.Range(0, count).Select(_ => Icon("luck-medal", MedalSize)));
        foreach (var medal in medals) medal.Alpha = 0;  // until its turn comes
        var timeLeft = Countdown(() => View.Run.Get<BeginnersLuckLogic>().TimeLeft, format: TimeUtil.ConvertToTextFormat);
        return Layers(
            chestWithClock = Column(Theme.Inner, Part("chest", Chest), ClockStrip(timeLeft)).AtBottom(),
            Layers(count == 0 ? NextMedalHint() : Layers([.. medals])).High(MedalSize).AtTop()).High(570);
    }

    /// <summary>
    /// Tells how the player gets the next medal. Shown if this win brought none, because the event has just begun or because the level took
    /// several attempts.
    /// </summary>
    static RowBox NextMedalHint() => Row(Theme.Gap,
        Icon("luck-medal", 130),
        Speech(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckEventUi.NextMedal).Sized(40).To(Side.Start).Wide(480));

    IEnumerator<Wait> AddMedals()
    {
        yield return Wait.Seconds(FirstMedalDelay);
        foreach (var medal in medals)
        {
            medal.Alpha = 1;
            yield return Wait.For(medal.Object.ScaleTo(.85f, DipSeconds));
            medal.Object.ScaleTo(1, DipSeconds);
            yield return Wait.Seconds(LookSeconds);
            yield return Wait.For(Fly(medal));
            Chest.Jolt();
            yield return Wait.For(medal.Object.Animate(1, 0, FadeSeconds, alpha => medal.Alpha = (float)alpha));
            yield return Wait.For(Chest.AddMedal());
        }

        // The medals above the chest are gone, so the chest moves up to the middle.
        if (medals.Count > 0) chestWithClock.Slide(new(0, -MedalSize / 2), RiseSeconds);  // a negative y is up

        if (win.Gift == null) yield break;
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        Chest.Figure.Puppet.Play("open");
    }

    /// <summary>The medal flies into the chest in an arc to the left or right. It turns four times and gets a little smaller.</summary>
    Tween Fly(Sprite medal)
    {
        var chestPosition = medal.Object.Parent!.ToLocal(Chest.Figure.Object.WorldPosition);
        var wayToChest = chestPosition - medal.Object.Position;

        // In Persian, the layout changes the sign of an offset's x. Unmirrored() changes it beforehand, so that both changes cancel out.
        float offsetX = View.Run.Get<Reading>().Unmirrored(wayToChest.X);
        float offsetY = -wayToChest.Y;  // the y of an offset points down
        var offsetAtChest = new Vector2(offsetX, offsetY);
        float arcWidth = ArcWidth * (1 + .44f * View.Run.VisualRandom.NextSingle());
        if (View.Run.VisualRandom.Next(2) == 0) arcWidth = -arcWidth;
        return medal.Object.Animate(0, 1, FlySeconds, value =>
        {
            float t = (float)value;
            float size = float.Lerp(1, .85f, t);
            float sidewaysOffset = arcWidth * 4 * t * (1 - t);  // 0 at the start and at the chest, the full width halfway
            medal.Layout().Offset = offsetAtChest * t + new Vector2(sidewaysOffset, 0);
            medal.Object.Angle = 1440 * t;
            medal.Object.Scale = new(size, size, 1);
        }).With(Ease.Linear);
    }
}
