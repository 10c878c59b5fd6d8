using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Asks for a level that has to come from the server: nine times, a second apart.</summary>
public sealed class WaitForNetConnectionPopup : MessagePopup
{
    public const string Path = "popups/wait-for-level";

    const int Tries = 9;

    Action? onSuccess;
    int tried;

    bool HasFailed => tried > Tries;

    string Words => (tried % 3) switch
    {
        1 => LocalizationTerms.General.Error.WaitForNetConnectionLevel3,
        2 => LocalizationTerms.General.Error.WaitForNetConnectionLevel1,
        _ => LocalizationTerms.General.Error.WaitForNetConnectionLevel2,
    };

    /// <param name="mayBePlayed">Called once: the level has come, or the server has none of its own.</param>
    public void SetConfig(OnlineLevelLoaderLogic levels, Action mayBePlayed)
    {
        onSuccess = mayBePlayed;
        Begin(KeepAsking(levels));
    }

    IEnumerator<Wait> KeepAsking(OnlineLevelLoaderLogic levels)
    {
        yield return Wait.Frame;
        for (tried = 1; !HasFailed; tried++)
        {
            Run.Watch(Ask(levels), "the download of a level");
            yield return Wait.Seconds(1);
        }
        Rebuild();
    }

    async Task Ask(OnlineLevelLoaderLogic levels)
    {
        var download = await levels.Download(MainContainer.MetaInventory.LastLevel);
        bool hasCome = download != LevelDownload.Failed || !levels.CheckIfTheLevelNeedsToBeForceDownload();  // also in the background
        if (!hasCome || IsGone) return;
        (var once, onSuccess) = (onSuccess, null);
        once?.Invoke();
    }

    protected override Component Build() => HasFailed
        ? Notice(LocalizationTerms.General.Utils.Error, Icon("offline", 170), LocalizationTerms.General.Error.WaitForNetConnectionFailed, Leave(LocalizationTerms.General.Utils.Confirm).Named("go on"))
        : Panel(Look.Normal, PlainTerms.Loading, CloseSelf,
            Figure("cat-walking", 220, "walk"), Text("").Shows(() => Words, words => words).Sized(38).OneLine().Wide(TextWidth), Leave(LocalizationTerms.General.Error.WaitForNetConnectionCancel));

    Button Leave(string words) => Button(words, CloseSelf, ButtonLook.Secondary).AtLeast(300);
}
