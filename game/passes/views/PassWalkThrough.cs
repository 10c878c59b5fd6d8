using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>A page of the lesson on a pass's screen.</summary>
/// <param name="Seen">Stores that it was read.</param>
sealed record PassLessonPage(string Words, Func<bool> IsDone, Action? Seen = null)
{
    public Func<Component?>? Lit { get; init; }

    /// <summary>Brings what it speaks of into view.</summary>
    public Func<IEnumerator<Wait>>? Before { get; init; }

    /// <summary>Plays while the page is shown, and ends it: no click does.</summary>
    public Func<IEnumerator<Wait>>? Tour { get; init; }

    /// <summary>The player must click what is lit, and this is what that does.</summary>
    public Action? Clicked { get; init; }
}

static class PassWalkThrough
{
    /// <summary>The pages that are not done yet, each when no other dialog lies over the screen. Run it in a routine of that screen.</summary>
    public static IEnumerator<Wait> Show(BasePopup screen, IEnumerable<PassLessonPage> pages)
    {
        foreach (var page in pages.Where(page => !page.IsDone()))
        {
            while (MainContainer.PopupManager.Top != screen) yield return Wait.Frame;
            if (page.Before != null) yield return Wait.For(page.Before());
            var light = Open(screen, page);
            if (page.Tour != null) yield return Wait.For(page.Tour());
            else yield return Wait.Until(() => light.IsGone);
            light.Close();
            page.Seen?.Invoke();
        }
    }

    static Spotlight Open(BasePopup screen, PassLessonPage page)
    {
        var light = Spotlight.Show(screen, page.Words);
        if (page.Lit != null) light.Light(page.Lit);
        light.ClickMode = page.Tour != null ? SpotlightClick.Ignored : page.Clicked != null ? SpotlightClick.ClosesOnTarget : SpotlightClick.ClosesAnywhere;
        light.Clicked = page.Clicked;
        TutorialUiItems.FadeInItemsWithAnimation(new(light), null);
        return light;
    }
}
