namespace Wemble.Meta;

/// <summary>The list of all greetings, the most important one first. The file is content/data/PopupPriorites.json.</summary>
public sealed class PopupPrioritesModel
{
    /// <summary>How many greetings one visit to the map shows at most.</summary>
    public required int MaxPopupPerSession { get; set; }
    public required PopupPriotitesInfo[] PopupInfo { get; set; }

    public PopupPriotitesInfo? GetPopupInfoByName(string name) => Array.Find(PopupInfo, info => info.PopupName == name);
}

/// <param name="PopupTemplatePath">
/// The path of the greeting's dialog. If no dialog is registered for it, the request stays stored until there is one.
/// </param>
public sealed record PopupPriotitesInfo(string PopupName, string PopupTemplatePath)
{
    public bool HasDialog => PopupTemplatePath != "" && Run.Current.Get<Templates>().Has(PopupTemplatePath);
}
