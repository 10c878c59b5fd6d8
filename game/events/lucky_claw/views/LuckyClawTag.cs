using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// The tag with the word "Free" on the claw's icon. It is visible while the next try is free, and swings from time to time.
/// </summary>
sealed class LuckyClawTag(Component tag) : Component
{
    const int Swings = 3;
    const double HalfSwingSeconds = 1.5, PauseSeconds = 3;

    public static Component Make(float width)
    {
        var tag = Layers(
            Icon("claw-tag", width),
            WhiteText(LocalizationTerms.General.Utils.Free, width * .26f, Look.Hard.Outline).Wide(width * .72f).FromMiddle(width * .06f, 0))
            .Named("free");
        var holder = Layers(tag);
        holder.Object.Add(new LuckyClawTag(tag));
        return holder;
    }

    protected override void Enabled() => Begin(Swing());
    protected override void Frame() => tag.Object.Active = Run.Get<LuckyClawLogic>().IsNextTryFree;

    IEnumerator<Wait> Swing()
    {
        while (true)
        {
            var swing = Object.Animate(0, 20, HalfSwingSeconds, angle => tag.Object.Angle = (float)angle).With(Ease.InOutSine);
            yield return Wait.For(swing.Loop(2 * Swings, yoyo: true));
            yield return Wait.Seconds(PauseSeconds);
        }
    }
}
