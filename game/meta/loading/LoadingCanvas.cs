using Wemble.Host;
using Wemble.Level;

namespace Wemble.Meta;

/// <summary>
/// Covers the screen while one scene gives way to another. There is one for the whole run; it lies in front of everything.
/// </summary>
public sealed class LoadingCanvas : Component
{
    const int InFrontOfAll = 5000;
    const double FadeSeconds = .35, HideSeconds = .7;

    Canvas canvas = null!;
    LoadingScreen? screen;
    int? lastScene;

    public bool IsActive => screen.Living() != null;

    /// <summary>The cover has come to rest: what lies below may change.</summary>
    public bool IsAnimationReady() => screen.Living() is { IsReady: true };

    protected override void Created()
    {
        canvas = Canvas.InFrontOf(Object.Add<Camera>(), InFrontOfAll);
        canvas.AsOne = true;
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
    public void ShowItemWithAnimation(bool withHint = false)
    {
        Open(withHint);
        canvas.Fade = 0;
        FadeTo(1);
    }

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
            finished?.Invoke();
        });
    }

    /// <summary>For a scene that waits until it is seen.</summary>
    public IEnumerator<Wait> Lift()
    {
        HideItemWithAnimation();
        yield return Wait.Until(() => !IsActive);
    }

    void Open(bool withHint)
    {
        DeactiveItems();
        Object.Active = true;
        int? scene = withHint ? LoadingScreen.AnotherScene(Run.Show, lastScene, CoreContainer.GameLevelController.LoadedLevelNumber) : null;
        lastScene = scene ?? lastScene;
        screen = canvas.Open(new LoadingScreen(scene));
    }

    void FadeTo(float alpha)
    {
        canvas.Object.StopMotion();
        canvas.Object.Value(() => canvas.Fade, v => canvas.Fade = (float)v, alpha, FadeSeconds);
    }
}
