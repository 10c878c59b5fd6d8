using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The settings dialog. It has pages for the settings, the news, the makers' addresses, and the credits.</summary>
public sealed class SettingPopup2 : BasePopup
{
    public const string Path = "popups/setting";

    readonly BaseTab[] pages =
        [.. ((BaseTab[])[new SettingTab(), new NewsTab(), new ContactUsTab(), new AboutUsTab()]).Where(page => page.HasContent)];
    int openIndex;
    FloatingLabel label = null!;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build()
    {
        var openPage = pages[openIndex];
        openPage.ShowLabel = text => label.Show(text);
        var content = openPage.Build();
        // Only after Build(), because this also removes the badge of the account's button on the page.
        if (openPage.HasBadge) openPage.HasBadge = false;

        var tabs = Tabs(openIndex, OpenPage, [.. pages.Select(page => page.Title)]);
        for (int i = 0; i < pages.Length; i++)
        {
            var page = pages[i];
            if (page.HasBadge) tabs.AddBadge(i, Badge(() => page.HasBadge));
        }
        var panel = TabbedPanel(tabs, Close, Layers(content).Size(BaseTab.Width, BaseTab.Height));
        label = FloatingLabel.Make();
        return panel.Holding(label.At(.5f, 1, 0, 40));
    }

    /// <summary>Updates the page when a dialog above it closes, because the account's button may have to change.</summary>
    public override void OnTopPanelRemoved()
    {
        if (pages[openIndex] is SettingTab && !IsClosing) Rebuild();
        base.OnTopPanelRemoved();
    }

    /// <summary>Tells the player that other languages are coming soon. No button calls this.</summary>
    public void ShowSwitchLanguagePopup() => pages[openIndex].Refuse(LocalizationTerms.Fixed.Settings.LanguageSoon);

    /// <summary>Tells the player that notifications are coming soon. No button calls this.</summary>
    public void ShowNotifications() => pages[openIndex].Refuse(LocalizationTerms.Meta.Popup.Setting.ComingSoon);

    void OpenPage(int index)
    {
        bool isAlreadyOpen = index == openIndex;
        bool playsSound = !isAlreadyOpen || pages[index].PlaysSoundAtEveryTap;
        if (playsSound)
        {
            PlindoAudio.Play(AudioLibrary.SWEEPING);
            PlindoAudio.Play(AudioLibrary.TRANSITION);
        }
        if (isAlreadyOpen) return;
        openIndex = index;
        Rebuild();
    }
}
