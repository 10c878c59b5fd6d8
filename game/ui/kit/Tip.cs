namespace Wemble.Ui;

/// <summary>A bubble that explains for two seconds why something can't be used, and then fades away.</summary>
public sealed class Tip : Component
{
    const double FadeSeconds = .5, ReadSeconds = 2;
    Routine? animation;
    Block fade = null!;

    protected override void Created()
    {
        fade = Object.Add(new Block());
        Object.Active = false;
    }

    public void Show()
    {
        Hide();
        Object.Active = true;
        animation = Begin(FadeInAndOut());
    }

    public void Hide()
    {
        animation?.Stop();
        Object.Active = false;
    }

    IEnumerator<Wait> FadeInAndOut()
    {
        yield return Wait.For(Object.Animate(0, 1, FadeSeconds, alpha => fade.Alpha = (float)alpha));
        yield return Wait.Seconds(ReadSeconds);
        yield return Wait.For(Object.Animate(1, 0, FadeSeconds, alpha => fade.Alpha = (float)alpha));
        Object.Active = false;
    }
}
