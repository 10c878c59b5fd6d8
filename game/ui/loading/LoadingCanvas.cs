namespace Wemble.Ui;

/// <summary>
/// Covers the screen while one scene replaces another. The whole run has one loading canvas, in front of all scenes and dialogs.
/// </summary>
/// <param name="nextLevel">Returns the number of the level that is played next. Hints only explain tiles that appear in it.</param>
public sealed class LoadingCanvas(Func<int> nextLevel) : Component
{
    const int LayerInFrontOfAll = 5000;
    const double FadeSeconds = .35, HideSeconds = .7;

    Canvas canvas = null!;
    LoadingScreen? screen;

    /// <summary>The last hint that was shown, so that the next one is different.</summary>
    int? lastHintIndex;

    public bool IsActive => screen.OrNullIfGone() != null;

    /// <summary>
    /// True when the loading screen covers everything and its first animation has ended. Then the scene below can be replaced.
    /// </summary>
    public bool IsAnimationReady() => screen.OrNullIfGone() is { IsReady: true };

    protected override void Created()
    {
        canvas = Canvas.InFrontOf(Object.Add<Camera>(), LayerInFrontOfAll);
        canvas.FadesAsOne = true;
        Object.Active = false;
    }

    /// <summary>Removes the loading screen without an animation.</summary>
    public void DeactiveItems()
    {
        canvas.Object.StopMotion();
        screen?.Close();
        screen = null;
        Object.Active = false;
    }

    /// <summary>Covers the screen.</summary>
    /// <param name="withHint">Whether to show a hint about the game. Used while a level is loaded.</param>
    public void ShowItemWithAnimation(bool withHint = false) => FadeIn(new() { Hint = withHint ? DrawHint() : null });

    /// <summary>Covers the screen with a taxi ride, while the player travels to another map.</summary>
    public void LoadMapSwitchEnterAnimation(bool isHomeward) => FadeIn(new() { TaxiDirection = isHomeward ? -1 : 1 });

    public void StartToShowMaybeWaitALittleText() => Words?.IsBusy = true;
    public void StopShowingWaitALittleText() => Words?.IsBusy = false;
    public void ShowHeavyLoadingText() => Words?.IsHeavy = true;
    public void HideHeavyLoadingText() => Words?.IsHeavy = false;

    LoadingWords? Words => screen.OrNullIfGone()?.Words;

    /// <summary>Fades out the loading screen.</summary>
    /// <param name="finished">Called when it has gone.</param>
    public void HideItemWithAnimation(Action? finished = null)
    {
        if (!IsActive)
        {
            finished?.Invoke();
            return;
        }
        FadeTo(0);
        screen!.SlideOut();
        canvas.Object.Later(HideSeconds, () =>
        {
            DeactiveItems();
            Run.Get<Pictures>().ReleaseUnseenPages(thoroughly: false);  // to free memory
            finished?.Invoke();
        });
    }

    /// <summary>Fades out the loading screen. The steps end when it has gone.</summary>
    public IEnumerator<Wait> HideAndWait()
    {
        HideItemWithAnimation();
        yield return Wait.Until(() => !IsActive);
    }

    /// <summary>Chooses a random hint, and the picture that frames it.</summary>
    /// <returns>Null if hints are switched off or none fits the next level.</returns>
    (int Index, string Frame)? DrawHint()
    {
        var sprites = Run.Get<Assets>().Load<LoadingSpritesModel>("data/LoadingSprites")!;
        if (!sprites.IsAnEnabledFeature) return null;
        int? index = LoadingScreen.DrawHintIndex(Run.VisualRandom, lastHintIndex, nextLevel());
        if (index == null) return null;
        lastHintIndex = index;
        string frame = sprites.Frames[Run.VisualRandom.Next(sprites.Frames.Length)];
        return (index.Value, frame);
    }

    void FadeIn(LoadingScreen newScreen)
    {
        DeactiveItems();
        Run.Get<Pictures>().ReleaseUnseenPages(thoroughly: true);  // makes room for the pictures of the loading screen
        Object.Active = true;
        screen = canvas.Open(newScreen);
        canvas.Alpha = 0;
        FadeTo(1);
    }

    void FadeTo(float alpha)
    {
        canvas.Object.StopMotion();
        canvas.Object.Animate(read: () => canvas.Alpha, write: v => canvas.Alpha = (float)v, alpha, FadeSeconds);
    }
}
