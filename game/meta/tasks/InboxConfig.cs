using Wemble.Ui;

namespace Wemble.Meta;

public enum InboxTabType { InboxTab = 0, InboxButton = 1 }

/// <summary>
/// Which tabs the task dialog has, and in which order. SAVE: don't change the names of the members, because the server uses them too.
/// </summary>
public sealed record InboxConfig(InboxConfig.Repository? inboxUiConfigRepository)
{
    public sealed record Repository(UiConfig? inboxUiConfigs);
    public sealed record UiConfig(Resources[]? inboxUiResourcesList);
    public sealed record Resources(InboxTabType inboxTabType, InboxTabsState[]? resourceInboxTabsState);

    /// <summary>The tabs that the server has sent. If they don't include the tasks, the game's own configuration is used instead.</summary>
    public static InboxTabsState[] CurrentTabs
    {
        get
        {
            var tabsFromServer = ABTestRepository.AbTestableConfig("inbox-config-key").ReadReplacement<InboxConfig>()?.Tabs();
            if (tabsFromServer != null && tabsFromServer.Contains(InboxTabsState.TaskTab)) return tabsFromServer;
            return LocalizationUtil.LoadConfigsBasedOnGameID<InboxConfig>("Inbox/")[0].Tabs()!;
        }
    }

    /// <summary>A configuration can list the pages of the tabs and their buttons separately. Only the buttons count.</summary>
    InboxTabsState[]? Tabs()
    {
        var entries = inboxUiConfigRepository?.inboxUiConfigs?.inboxUiResourcesList;
        var tabs = entries?.FirstOrDefault(entry => entry.inboxTabType == InboxTabType.InboxButton)?.resourceInboxTabsState;
        return tabs?.Where(Enum.IsDefined).Distinct().ToArray();
    }
}
