using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Shows the greetings: dialogs of features that open by themselves when the player enters the map. Features request them at any time.
/// The requests are stored, and each visit to the map shows the few most important ones.
/// </summary>
public sealed class MetaPopupWrapper : Component
{
    readonly MetaStateModel state = MetaContainer.MetaStateModel;

    static PopupPrioritesModel Config => Run.Current.Get<Assets>().Load<PopupPrioritesModel>("data/PopupPriorites")!;

    /// <summary>Raised just before the first greeting. Features can still request a greeting for this visit here.</summary>
    public event Action OnReadyToShowPopups = () => { };

    protected override void Created() => MetaContainer.MetaPopupWrapper = this;
    protected override void Started() => state.IsMetaPopupWrapperDone = false;

    public static void RequestToShowPopup(PopupName name) => RequestToShowPopup($"{name}");

    /// <summary>Requests a greeting, unless it was already requested a short time ago.</summary>
    /// <param name="minInterval">The shortest time between two requests.</param>
    /// <param name="lastTimeKey">The key under which the time of the last request is stored.</param>
    public static void RequestToShowPopup(PopupName name, TimeSpan minInterval, string lastTimeKey)
    {
        var now = Run.Current.Clock.Utc;
        if (now - Stored.PastTime(lastTimeKey) <= minInterval) return;
        Stored.Set(lastTimeKey, now);
        RequestToShowPopup(name);
    }

    /// <summary>Stores that this popup should open by itself on the map. Can also be called during a level.</summary>
    public static void RequestToShowPopup(string popupName)
    {
        if (Config.GetPopupInfoByName(popupName) == null)
        {
            Run.Current.Note("Popup Not Found!");
            return;
        }
        MetaPopupWrapperPrefs.AddPopup(popupName);
        SortRequests();
    }

    /// <summary>Withdraws a request, for example because the offer has ended.</summary>
    public static void RemoveRequestedPopup(string popupName)
    {
        MetaPopupWrapperPrefs.RemovePopup(popupName);
        SortRequests();
    }

    /// <summary>Shows a greeting now, or right after the open dialog and before all other waiting dialogs.</summary>
    public void AddPopupForced(string name)
    {
        var info = Config.GetPopupInfoByName(name);
        if (info is { HasDialog: true }) MainContainer.PopupManager.RequestPopupForced(() => Show(info));
    }

    /// <summary>
    /// Shows the greetings of this visit as soon as the map isn't busy. Called once in each visit, after the features have made their
    /// requests.
    /// </summary>
    public void ShowPopupWithPriorites() => Begin(ShowWhenMapIsCalm());

    /// <summary>Sorts the stored requests by importance. Greetings that this version of the game no longer has are removed.</summary>
    static void SortRequests()
    {
        var requested = MetaPopupWrapperPrefs.GetPopupList();
        if (requested.Count == 0) return;
        var namesByImportance = Config.PopupInfo.Select(info => info.PopupName);
        MetaPopupWrapperPrefs.SaveSortedPopupList([.. namesByImportance.Where(requested.Contains)]);
    }

    IEnumerator<Wait> ShowWhenMapIsCalm()
    {
        yield return Wait.Until(() => state.IsCalm);
        OnReadyToShowPopups();
        var greetings = MetaPopupWrapperPrefs.GetPopupList()
            .Select(Config.GetPopupInfoByName)
            .OfType<PopupPriotitesInfo>()
            .Where(info => info.HasDialog)
            .Take(Config.MaxPopupPerSession)
            .ToList();
        foreach (var info in greetings) MainContainer.PopupManager.RequestPopup(() => Show(info));
        if (greetings.Count == 0) state.IsMetaPopupWrapperDone = true;  // otherwise it is set after the last greeting
    }

    static void Show(PopupPriotitesInfo info)
    {
        MainContainer.PopupManager.ShowDialog<BasePopup>(info.PopupTemplatePath);
        Run.Current.Get<MapSockets>().GreetingShown.CallAll(info.PopupName);
        RemoveRequestedPopup(info.PopupName);
    }
}
