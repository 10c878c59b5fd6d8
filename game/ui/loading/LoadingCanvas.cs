namespace Wemble.Ui;

/// <summary>
/// Covers the screen while one scene gives way to another. There is one for the whole run; it lies in front of everything.
/// </summary>
/// <param name="comingLevel">The number of the level that is played next: hints tell only of what it knows.</param>
public sealed class LoadingCanvas(Func<int> comingLevel) : Component
{
    const int InFrontOfAll = 5000;
    const double FadeSeconds = .35, HideSeconds = .7;

    Canvas canvas = null!;
    LoadingScreen? screen;
    int? lastScene;

    public bool IsActive => screen.OrNullIfGone() != null;

    /// <summary>The cover has come to rest: what lies below may change.</summary>
    public bool IsAnimationReady() => screen.OrNullIfGone() is { IsReady: true };

    protected override void Created()
    {
        canvas = Canvas.InFrontOf(Object.Add<Camera>(), InFrontOfAll);
        canvas.FadesAsOne = true;
        Object.Active = false;
    }

    /// <summary>At once.</summary>
    public void DeactiveItems()
    {
        canvas.Object.StopMotion();
        screen?.Close();
        screen = null;
        Object.Active = false;
    }

    /// <param name="withHint">A sign that tells how to play: while a level loads.</param>
    public void ShowItemWithAnimation(bool withHint = false) => FadeIn(new() { Hint = withHint ? AnotherHint() : null });

    /// <summary>From one map to another, behind the taxi's ride.</summary>
    public void LoadMapSwitchEnterAnimation(bool isHomeward) => FadeIn(new() { Ride = isHomeward ? -1 : 1 });

    public void StartToShowMaybeWaitALittleText() => Words?.IsBusy = true;
    public void StopShowingWaitALittleText() => Words?.IsBusy = false;
    public void ShowHeavyLoadingText() => Words?.IsHeavy = true;
    public void HideHeavyLoadingText() => Words?.IsHeavy = false;

    LoadingWords? Words => screen.OrNullIfGone()?.Words;

    /// <summary>The callback comes when the scene below is seen.</summary>
    public void HideItemWithAnimation(Action? finished = null)
    {
        if (!IsActive)
        {
            finished?.Invoke();
            return;
        }
        FadeTo(0);
        screen!.GiveWay();
        canvas.Object.Later(HideSeconds, () =>
        {
            DeactiveItems();
            Run.Get<Pictures>().ReleaseUnseenPages(thoroughly: false);
            finished?.Invoke();
        });
    }

    /// <summary>For a scene that waits until it is seen.</summary>
    public IEnumerator<Wait> HideAndWait()
    {
        HideItemWithAnimation();
        yield return Wait.Until(() => !IsActive);
    }

    (int Scene, string Frame)? AnotherHint()
    {
        var sprites = Run.Get<Assets>().Load<LoadingSpritesModel>("data/LoadingSprites")!;
        if (!sprites.IsAnEnabledFeature) return null;
        if (LoadingScreen.AnotherScene(Run.VisualRandom, lastScene, comingLevel()) is not { } scene) return null;
        lastScene = scene;
        return (scene, sprites.Frames[Run.VisualRandom.Next(sprites.Frames.Length)]);
    }

    void FadeIn(LoadingScreen cover)
    {
        DeactiveItems();
        Run.Get<Pictures>().ReleaseUnseenPages(thoroughly: true);
        Object.Active = true;
        screen = canvas.Open(cover);
        canvas.Alpha = 0;
        FadeTo(1);
    }

    void FadeTo(float alpha)
    {
        canvas.Object.StopMotion();
        canvas.Object.Value(() => canvas.Alpha, v => canvas.Alpha = (float)v, alpha, FadeSeconds);
    }
}
