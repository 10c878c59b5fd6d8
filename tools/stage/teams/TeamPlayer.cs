using Wemble.Clan;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>A player of level 40 on the map, in English, who does as told in short sentences: "open", "tap chat", "see Hello".</summary>
sealed class TeamPlayer
{
    readonly Run run;
    readonly Hand hand;

    /// <param name="run">Entered, with a server, and not prepared yet.</param>
    /// <param name="startAt">The task that the story has come to.</param>
    public TeamPlayer(Run run, string name, int? startAt = null)
    {
        (this.run, hand) = (run, new(run));
        Game.Prepare(run);
        TranslationUtil.SetEnglish();
        if (startAt is { } task) StoryRehearsal.StartAt(task);
        (TournamentPref.Username, MainContainer.MetaInventory.LastLevel, ClanPrefs.ShowClanIntroPopupDone) = (name, 40, true);
        ClanTutorial.SetAllDone(true);
        Quiet.All(run);
        Acts.OpenMap(run);
    }

    static PopupManager Popups => MainContainer.PopupManager;

    public void Do(params string[] sentences)
    {
        foreach (string sentence in sentences)
        {
            string[] words = sentence.Split(' ', 2);
            if (!Try(words[0], words.ElementAtOrDefault(1) ?? "")) throw new InvalidOperationException($"Could not '{sentence}' before {Popups.Top?.GetType().Name ?? "the map"}.");
            run.Play(.5);
        }
    }

    bool Try(string verb, string what)
    {
        switch (verb)
        {
            case "open":
                Popups.RemoveAllDialogs();
                return Try("tap", "teams") && Try("arrive", "");
            case "arrive": return run.PlayUntil(HasArrived);
            case "inbox":
                Popups.RemoveAllDialogs();
                ClanPopup.Show<TaskInboxPopup>(TaskInboxPopup.Path).TryToChangeTab(InboxTabsState.InboxMessageTab);
                return true;
            case "account":
                Popups.RemoveAllDialogs();
                AccountPopup.Entry().Open();
                return true;
            case "enter":
                hand.Type(what);
                hand.Key(EditKey.Enter);
                return true;
            case "tap": return run.PlayUntil(() => hand.TryTap(what));
            case "see": return run.PlayUntil(() => hand.Sees(what));
            case "type":
                hand.Type(what);
                return true;
            case "lose":
                MainContainer.MetaInventory.Heart -= int.Parse(what);
                return true;
            case "have": return what == $"{MainContainer.MetaInventory.Heart} hearts" || what == $"{MainContainer.MetaInventory.CurrentCoin} coins";
            default: return false;
        }
    }

    /// <summary>They take a gift that comes first.</summary>
    bool HasArrived()
    {
        if (Popups.Top is GiftUnpackerPopup) hand.TapAnything(run.VisualRandom);
        return Popups.Top is ClanGamePopup;
    }
}
