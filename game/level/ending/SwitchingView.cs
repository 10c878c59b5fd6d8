namespace Wemble.Level;

/// <summary>A part of a dialog whose content can be replaced, while the rest of the dialog stays as it is.</summary>
sealed class SwitchingView(Func<Component> makeContent) : View
{
    protected override Component Build() => makeContent();

    /// <summary>Shows new content, which grows to its full size.</summary>
    public void SwitchTo(Func<Component> makeNewContent, float scaleAtStart = .8f, double seconds = .3)
    {
        makeContent = makeNewContent;
        Rebuild();
        Inside.StopMotion();
        Inside.Scale = new(scaleAtStart, scaleAtStart, 1);
        Inside.ScaleTo(1, seconds).With(Ease.OutBack);
    }
}
