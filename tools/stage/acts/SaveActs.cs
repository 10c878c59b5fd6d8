using Wemble.Splash;

namespace Wemble.Stage;

static class SaveActs
{
    /// <summary>
    /// The notices about the save file. <c>--say full</c>: the disk is full, so nothing can be saved. <c>works</c>: saving works again.
    /// <c>restored</c>: the file was damaged, and an older copy was loaded. <c>lost</c>: it was damaged, and there was no copy.
    /// </summary>
    [Act("save-notice", Samples = ["", "--say works", "--say restored", "--say lost"])]
    static void Notice(Run run, Options options)
    {
        Acts.OpenMap(run);
        var notice = MainContainer.PopupManager.ShowDialog<SaveNoticePopup>(SaveNoticePopup.Path);
        string kind = options.Text("say", "full");
        if (kind == "full") return;  // the dialog shows this notice by default
        if (kind == "works")
        {
            notice.ShowWorksAgain();
            return;
        }
        DateTimeOffset? copySavedAt = kind == "restored" ? run.Clock.Utc : null;
        notice.ShowDamage(new("wemble/wemble.save.damaged-20270320-090000", copySavedAt));
    }
}
