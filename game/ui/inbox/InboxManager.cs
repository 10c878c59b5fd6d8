using System.Text.RegularExpressions;

namespace Wemble.Ui;

/// <summary>
/// The rows that features show in the message tab of the inbox. To change its rows, a feature unregisters the old ones, registers the new
/// ones, and calls <see cref="Redraw"/>.
/// </summary>
public sealed class InboxManager
{
    /// <param name="Make">Makes the row's view.</param>
    /// <param name="Identity">The row's data, or its id if it has no data. Two entries with the same identity are the same row.</param>
    sealed record Entry(string Id, int OrderIndex, Func<View> Make, object Identity);

    /// <summary>All registered rows.</summary>
    readonly List<Entry> entries = [];

    /// <summary>The rows that were added to the open tab.</summary>
    readonly List<Entry> shownEntries = [];

    /// <summary>The open message tab. The tab sets this itself.</summary>
    public IInboxMessageTab? Tab { get; set; }

    /// <summary>Opens the dialog with tasks and messages. Set by the map.</summary>
    public Action? Opener { get; set; }

    public int Count => entries.Count;

    /// <param name="orderIndex">
    /// Rows with a smaller index come first. With the same index, the row that was registered first comes first.
    /// </param>
    public void RegisterInboxElement<TData>(string id, int orderIndex, Func<InboxElement<TData>> inboxElement, TData data)
        where TData : IInboxElementData?
    {
        if (entries.Exists(entry => entry.Id == id))
            throw new ArgumentException($"The inbox has a row '{id}' already. Unregister it first.", nameof(id));
        entries.Add(new(id, orderIndex, Make, (object?)data ?? id));

        View Make()
        {
            var row = inboxElement();
            row.Setup(data);
            return row;
        }
    }

    public void UnRegisterInboxElement(string id) => entries.RemoveAll(entry => entry.Id == id);

    /// <summary>Removes all rows whose id matches a pattern. "*" stands for any characters, "?" for one character.</summary>
    public void UnRegisterInboxElementByMatchingWildcardPattern(string idMatchingPattern)
    {
        string pattern = $@"\A{Regex.Escape(idMatchingPattern).Replace(@"\*", ".*").Replace(@"\?", ".")}\z";
        entries.RemoveAll(entry => Regex.IsMatch(entry.Id, pattern, RegexOptions.Singleline));
    }

    /// <summary>
    /// Adds the new rows to the tab, or empties it if no rows are registered. If only some rows were unregistered, they stay visible until
    /// <see cref="Redraw"/> is called.
    /// </summary>
    public void UpdateInboxTabPresenter(IInboxMessageTab tab)
    {
        if (entries.Count == 0)
        {
            shownEntries.Clear();
            tab.GotoEmptyMode();
            return;
        }
        tab.ExitEmptyMode();
        foreach (var entry in entries.OrderBy(entry => entry.OrderIndex).Where(entry => !IsShown(entry)))
        {
            tab.InstantiateIntoInbox(entry.Make);
            shownEntries.Add(entry);
        }
    }

    bool IsShown(Entry entry) => shownEntries.Exists(other => IsSame(entry.Identity, other.Identity));

    /// <summary>Compares ids as text, but data by reference, because two rows may have equal data.</summary>
    static bool IsSame(object identity, object other) => identity is string ? identity.Equals(other) : ReferenceEquals(identity, other);

    public void TryForceUpdateInboxTabPresenter()
    {
        if (Tab != null) UpdateInboxTabPresenter(Tab);
    }

    /// <summary>Fills the open tab anew with the registered rows. For features whose rows change while the tab is open.</summary>
    public void Redraw()
    {
        shownEntries.Clear();
        Tab?.GotoEmptyMode();  // removes all rows
        TryForceUpdateInboxTabPresenter();
    }

    /// <summary>Forgets which rows were shown, so that a new tab gets all of them. Despite its name, the rows stay registered.</summary>
    public void ClearAllRegisteredInboxElements() => shownEntries.Clear();

    public void OpenInboxTab() => Opener?.Invoke();
}
