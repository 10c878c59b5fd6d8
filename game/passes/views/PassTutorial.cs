using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>One page of the tutorial on a pass's screen: a text, and a spotlight on the part that it explains.</summary>
/// <param name="IsDone">Whether the player has seen the page already, or doesn't need it.</param>
/// <param name="MarkAsDone">Stores that the player has seen the page. Called when it appears, or at the end of its tour.</param>
sealed record PassTutorialPage(string Text, Func<bool> IsDone, Action? MarkAsDone = null)
{
    /// <summary>Finds the part that is highlighted. Null if the page highlights nothing.</summary>
    public Func<Component?>? Highlighted { get; init; }

    /// <summary>Plays before the page is shown, to scroll the explained part into view.</summary>
    public Func<IEnumerator<Wait>>? ScrollIntoView { get; init; }

    /// <summary>
    /// Plays while the page is shown, for example to scroll from gift to gift. Such a page closes when the tour ends, and ignores clicks.
    /// </summary>
    public Func<IEnumerator<Wait>>? Tour { get; init; }

    /// <summary>Called when the player clicks the highlighted part. Such a page closes only by this click.</summary>
    public Action? HighlightedClicked { get; init; }
}

static class PassTutorial
{
    /// <summary>How long the page about the first gift ignores clicks, so that the player reads it before they take the gift.</summary>
    const double SecondsBeforeFirstGift = 2;

    /// <summary>
    /// Shows the pages that the player hasn't seen yet, one after the other. Waits while another dialog covers the pass's screen. Run it in
    /// a routine of that screen.
    /// </summary>
    public static IEnumerator<Wait> Show(BasePopup screen, IEnumerable<PassTutorialPage> pages)
    {
        foreach (var page in pages.Where(page => !page.IsDone()))
        {
            while (MainContainer.PopupManager.Top != screen) yield return Wait.Frame;
            if (page.ScrollIntoView != null) yield return Wait.For(page.ScrollIntoView());
            var spotlight = OpenSpotlight(screen, page);
            if (page.Tour != null) yield return Wait.For(page.Tour());
            page.MarkAsDone?.Invoke();
            if (page.Tour == null) yield return Wait.Until(() => spotlight.IsGone);
            spotlight.Close();
        }
    }

    static Spotlight OpenSpotlight(BasePopup screen, PassTutorialPage page)
    {
        var spotlight = Spotlight.Show(screen, page.Text);
        if (page.Highlighted != null) spotlight.Light(page.Highlighted);
        spotlight.ClickMode = ClickModeOf(page);
        spotlight.Clicked = page.HighlightedClicked;
        if (page.HighlightedClicked != null) spotlight.IgnoreClicksSeconds = SecondsBeforeFirstGift;
        TutorialUiItems.FadeInItemsWithAnimation(new(spotlight), onComplete: null);
        return spotlight;
    }

    static SpotlightClick ClickModeOf(PassTutorialPage page)
    {
        if (page.Tour != null) return SpotlightClick.Ignored;
        if (page.HighlightedClicked != null) return SpotlightClick.ClosesOnTarget;
        return SpotlightClick.ClosesAnywhere;
    }
}
