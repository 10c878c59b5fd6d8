namespace Wemble.Meta;

/// <summary>Has the icons that lie in its part ask their questions; one that is away can't do that itself.</summary>
sealed class IconWatch : Component
{
    const double AskSeconds = .5;

    double askAt;

    protected override void Started() => Ask();

    protected override void Frame()
    {
        if (Clock.Real >= askAt) Ask();
    }

    void Ask()
    {
        askAt = Clock.Real + AskSeconds;
        for (int i = 0; i < Object.Children.Count; i++) Object.Children[i].Find<MapIcon>()?.Refresh();
    }
}
