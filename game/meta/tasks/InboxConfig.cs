using Wemble.Ui;

namespace Wemble.Meta;

public enum InboxTabType { InboxTab = 0, InboxButton = 1 }

/// <summary>The tabs of the task dialog; how they look is the kit's business. SAVE: the member names, which the server uses too.</summary>
public sealed record InboxConfig(InboxConfig.Repository? inboxUiConfigRepository)
{
    public sealed record Repository(UiConfig? inboxUiConfigs);
    public sealed record UiConfig(Resources[]? inboxUiResourcesList);
    public sealed record Resources(InboxTabType inboxTabType, InboxTabsState[]? resourceInboxTabsState);

    /// <summary>The server's, unless they would leave the player without their tasks.</summary>
    public static InboxTabsState[] TabsInForce => ABTestRepository.AbTestableConfig("inbox-config-key").Read<InboxConfig>()?.Tabs() is { } sent
        && sent.Contains(InboxTabsState.TaskTab) ? sent : LocalizationUtil.LoadConfigsBasedOnGameID<InboxConfig>("Inbox/")[0].Tabs()!;

    InboxTabsState[]? Tabs() => inboxUiConfigRepository?.inboxUiConfigs?.inboxUiResourcesList?
        .FirstOrDefault(entry => entry.inboxTabType == InboxTabType.InboxButton)?.resourceInboxTabsState?.Where(Enum.IsDefined).Distinct().ToArray();
}
