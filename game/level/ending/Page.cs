namespace Wemble.Level;

/// <summary>A place in a dialog that shows one thing after the other, while all around it stays as it is.</summary>
sealed class Page(Func<Component> content) : View
{
    const float Small = .8f;
    const double TurnSeconds = .3;

    protected override Component Build() => content();

    public void Turn(Func<Component> next)
    {
        content = next;
        Rebuild();
        Inside.StopMotion();
        Inside.Scale = new(Small, Small, 1);
        Inside.ScaleTo(1, TurnSeconds).With(Ease.OutBack);
    }
}
