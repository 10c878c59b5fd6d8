using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Features greet the player with dialogs when the map opens. Here they wait in the order of their importance, over restarts if
/// need be, and a few of them have their turn in each visit.
/// </summary>
public sealed class MetaPopupWrapper : Component
{
    readonly MetaStateModel state = MetaContainer.MetaStateModel;

    static PopupPrioritesModel Config => Run.Current.Get<Assets>().Load<PopupPrioritesModel>("data/PopupPriorites")!;

    /// <summary>Just before the first greeting: the last chance to ask for one in this visit.</summary>
    public event Action OnReadyToShowPopups = () => { };

    protected override void Created() => MetaContainer.MetaPopupWrapper = this;
    protected override void Started() => state.IsMetaPopupWrapperDone = false;

    public static void RequestToShowPopup(PopupName name) => RequestToShowPopup($"{name}");

    /// <summary>At most once in so long.</summary>
    /// <param name="lastTimeKey">Where the last request is stored.</param>
    public static void RequestToShowPopup(PopupName name, TimeSpan between, string lastTimeKey)
    {
        var now = Run.Current.Clock.Utc;
        if (now - Stored.Past(lastTimeKey) <= between) return;
        Stored.Set(lastTimeKey, now);
        RequestToShowPopup(name);
    }

    /// <summary>From any scene. Nothing is shown now.</summary>
    public static void RequestToShowPopup(string popupName)
    {
        if (Config.GetPopupInfoByName(popupName) == null)
        {
            Run.Current.Note("Popup Not Found!");
            return;
        }
        MetaPopupWrapperPrefs.AddPopup(popupName);
        Sort();
    }

    /// <summary>The reason for the greeting has gone.</summary>
    public static void RemoveRequestedPopup(string popupName)
    {
        MetaPopupWrapperPrefs.RemovePopup(popupName);
        Sort();
    }

    /// <summary>Now, or right after the present dialog, before all others.</summary>
    public void AddPopupForced(string name)
    {
        if (Config.GetPopupInfoByName(name) is { HasTemplate: true } info) MainContainer.PopupManager.RequestPopupForced(() => Show(info));
    }

    /// <summary>Once in each visit, when all who greet have said so.</summary>
    public void ShowPopupWithPriorites() => Begin(ShowWhenMapIsFree());

    /// <summary>Names that no longer exist drop out.</summary>
    static void Sort()
    {
        var stored = MetaPopupWrapperPrefs.GetPopupList();
        if (stored.Count > 0)
            MetaPopupWrapperPrefs.SaveSortedPopupList([.. Config.PopupInfo.Select(info => info.PopupName).Where(stored.Contains)]);
    }

    IEnumerator<Wait> ShowWhenMapIsFree()
    {
        yield return Wait.Until(() => !state.IsMetaCurrentlyBusyWithStartUpTasks() && !state.PopupWrapperLockers.Any);
        OnReadyToShowPopups();
        var greetings = MetaPopupWrapperPrefs.GetPopupList().Select(Config.GetPopupInfoByName).OfType<PopupPriotitesInfo>()
            .Where(info => info.HasTemplate).Take(Config.MaxPopupPerSession).ToList();
        foreach (var info in greetings) MainContainer.PopupManager.RequestPopup(() => Show(info));
        if (greetings.Count == 0) state.IsMetaPopupWrapperDone = true;
    }

    static void Show(PopupPriotitesInfo info)
    {
        MainContainer.PopupManager.ShowDialog<BasePopup>(info.PopupTemplatePath);
        Run.Current.Get<MapSockets>().Greeted.Tell(info.PopupName);
        RemoveRequestedPopup(info.PopupName);
    }
}
