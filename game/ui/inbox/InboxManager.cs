using System.Text.RegularExpressions;

namespace Wemble.Ui;

/// <summary>The rows that features have for the inbox. After a change: unregister the old, register the new, force an update.</summary>
public sealed class InboxManager
{
    /// <param name="Identity">Tells whether it is shown already: its data, or without any its id.</param>
    sealed record Entry(string Id, int OrderIndex, Func<View> Make, object Identity);

    readonly List<Entry> entries = [];
    readonly List<Entry> shown = [];

    /// <summary>The message tab that is open now; it sets this itself.</summary>
    public IInboxMessageTab? Tab { get; set; }

    /// <summary>Opens the dialog of tasks and messages; the map sets it.</summary>
    public Action? Opener { get; set; }

    public int Count => entries.Count;

    /// <summary>That the rows hold; their feature keeps the count.</summary>
    public int Hearts { get; set; }

    /// <summary>A heart with the number of those that wait, while the player has room for one. It stands wherever the way to them leads.</summary>
    public Component WaitingHeartsBadge() => Kit.Badge(() => Hearts > 0 && MainContainer.MetaInventory.NeededHeart > 0 ? Hearts : 0, "heart", 64).Named("hearts wait");

    /// <param name="orderIndex">Smaller ones show first; equal ones in the order of registering.</param>
    public void RegisterInboxElement<TData>(string id, int orderIndex, Func<InboxElement<TData>> inboxElement, TData data) where TData : IInboxElementData?
    {
        if (entries.Exists(entry => entry.Id == id)) throw new ArgumentException($"The inbox has a row '{id}' already. Unregister it first.", nameof(id));
        entries.Add(new(id, orderIndex, Make, (object?)data ?? id));

        View Make()
        {
            var row = inboxElement();
            row.Setup(data);
            return row;
        }
    }

    public void UnRegisterInboxElement(string id) => entries.RemoveAll(entry => entry.Id == id);

    /// <summary>"*" is any run of letters, "?" one; all else stands for itself.</summary>
    public void UnRegisterInboxElementByMatchingWildcardPattern(string idMatchingPattern)
    {
        string pattern = $@"\A{Regex.Escape(idMatchingPattern).Replace(@"\*", ".*").Replace(@"\?", ".")}\z";
        entries.RemoveAll(entry => Regex.IsMatch(entry.Id, pattern, RegexOptions.Singleline));
    }

    /// <summary>Adds the rows that the tab doesn't show yet. Those that are unregistered stay until there is none left.</summary>
    public void UpdateInboxTabPresenter(IInboxMessageTab tab)
    {
        if (entries.Count == 0)
        {
            shown.Clear();
            tab.GotoEmptyMode();
            return;
        }
        tab.ExitEmptyMode();
        foreach (var entry in entries.OrderBy(entry => entry.OrderIndex).Where(entry => !IsShown(entry)))
        {
            tab.InstantiateIntoInbox(entry.Make);
            shown.Add(entry);
        }
    }

    bool IsShown(Entry entry) =>
        shown.Exists(other => entry.Identity is string ? entry.Identity.Equals(other.Identity) : ReferenceEquals(entry.Identity, other.Identity));

    public void TryForceUpdateInboxTabPresenter()
    {
        if (Tab != null) UpdateInboxTabPresenter(Tab);
    }

    /// <summary>For rows that come and go while the tab is open: it shows just those that are registered, in their order.</summary>
    public void Redraw()
    {
        shown.Clear();
        Tab?.GotoEmptyMode();
        TryForceUpdateInboxTabPresenter();
    }

    /// <summary>Forgets what was shown, so that a new tab gets every row. The rows stay registered.</summary>
    public void ClearAllRegisteredInboxElements() => shown.Clear();

    public void OpenInboxTab() => Opener?.Invoke();
}
