namespace Wemble.Level;

/// <summary>A part of a dialog whose content can be replaced, while the rest of the dialog stays as it is.</summary>
sealed class SwitchingView(Func<Component> makeContent) : View
{
    const float ScaleAtStart = .8f;
    const double GrowSeconds = .3;

    protected override Component Build() => makeContent();

    /// <summary>Shows new content, which grows to its full size.</summary>
    public void SwitchTo(Func<Component> makeNewContent)
    {
        makeContent = makeNewContent;
        Rebuild();
        Inside.StopMotion();
        Inside.Scale = new(ScaleAtStart, ScaleAtStart, 1);
        Inside.ScaleTo(1, GrowSeconds).With(Ease.OutBack);
    }
}
