using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Settings, news, and who made the game, a page each.</summary>
public sealed class SettingPopup2 : BasePopup
{
    public const string Path = "popups/setting";

    readonly BaseTab[] pages = [.. ((BaseTab[])[new SettingTab(), new NewsTab(), new ContactUsTab(), new AboutUsTab()]).Where(page => page.IsThere)];
    int open;
    FloatingLabel label = null!;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build()
    {
        // Built before the mark goes: what is new may look so on the page.
        pages[open].ShowLabel = text => label.Show(text);
        var page = pages[open].Build();
        if (pages[open].HasNews) pages[open].HasNews = false;
        var tabs = Tabs(open, Show, [.. pages.Select(p => p.Title)]);
        for (int i = 0; i < pages.Length; i++)
        {
            var marked = pages[i];
            if (marked.HasNews) tabs.AddBadge(i, Badge(() => marked.HasNews ? 1 : 0));
        }
        return TabbedPanel(tabs, Close, Layers(page).Size(BaseTab.Width, BaseTab.Height)).Holding((label = FloatingLabel.Make()).At(.5f, 1, 0, 40));
    }

    /// <summary>The player may have chosen another face meanwhile.</summary>
    public override void OnTopPanelRemoved()
    {
        if (pages[open] is SettingTab && !IsClosing) Rebuild();
        base.OnTopPanelRemoved();
    }

    /// <summary>For a version of the game that has one language only.</summary>
    public void ShowSwitchLanguagePopup() => pages[open].Refuse(LocalizationTerms.Gifts.Settings.LanguageSoon);

    /// <summary>Until reminders can be chosen, no button asks for them.</summary>
    public void ShowNotifications() => pages[open].Refuse(LocalizationTerms.Meta.Popup.Setting.ComingSoon);

    void Show(int index)
    {
        bool isOpen = index == open;
        if (isOpen && pages[index] is not ContactUsTab) return;  // that one answers every tap
        PlindoAudio.Play(AudioLibrary.SWEEPING);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        if (isOpen) return;
        open = index;
        Rebuild();
    }
}
