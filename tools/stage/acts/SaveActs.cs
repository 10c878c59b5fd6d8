using Wemble.Splash;

namespace Wemble.Stage;

static class SaveActs
{
    /// <summary><c>--say</c> full, works, restored or lost.</summary>
    [Act("save-notice", Samples = ["", "--say works", "--say restored", "--say lost"])]
    static void Notice(Run run, Options options)
    {
        Acts.OpenMap(run);
        var notice = MainContainer.PopupManager.ShowDialog<SaveNoticePopup>(SaveNoticePopup.Path);
        string say = options.Text("say", "full");
        if (say == "works") notice.ShowWorksAgain();
        else if (say != "full") notice.ShowDamage(new("wemble/wemble.save.damaged-20270320-090000", say == "restored" ? run.Clock.Utc : null));
    }
}
