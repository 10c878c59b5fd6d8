using Wemble.Clan;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// A player at level 40 of an English game, with the map open. Follows commands such as "open" (the teams' dialog), "tap tab-chat" or "see
/// Hello".
/// </summary>
sealed class TeamPlayer
{
    readonly Run run;
    readonly Hand hand;

    /// <param name="run">It must be <see cref="Run.Current"/> and have a server. The game must not be prepared yet.</param>
    /// <param name="startAtTask">The ID of the story's task that the player is about to begin. Null: the one after the opening.</param>
    public TeamPlayer(Run run, string name, int? startAtTask = null)
    {
        this.run = run;
        hand = new(run);
        Game.Prepare(run);
        TranslationUtil.SetEnglish();
        if (startAtTask is { } task) StoryRehearsal.StartAt(task);
        TournamentPref.Username = name;
        MainContainer.MetaInventory.LastLevel = 40;  // high enough for the teams
        ClanPrefs.ShowClanIntroPopupDone = true;
        ClanTutorial.SetAllDone(true);
        Quiet.StopGreetings(run);
        Acts.OpenMap(run);
    }

    static PopupManager Popups => MainContainer.PopupManager;

    /// <exception cref="InvalidOperationException">A command has failed. For "see", the text didn't appear on the screen.</exception>
    public void Do(params string[] commands)
    {
        foreach (string command in commands)
        {
            string[] words = command.Split(' ', 2);
            if (!Try(words[0], words.ElementAtOrDefault(1) ?? ""))
            {
                // The message says which command has failed, and which dialog the player sees at that moment.
                string whatPlayerSees = Popups.Top?.GetType().Name ?? "the map";
                throw new InvalidOperationException($"Could not '{command}' before {whatPlayerSees}.");
            }
            run.Play(.5);
        }
    }

    /// <summary>Follows one command. "type" only types a text, "enter" also presses Enter after it.</summary>
    /// <returns>False if that wasn't possible.</returns>
    bool Try(string verb, string what)
    {
        switch (verb)
        {
            case "open":
                Popups.RemoveAllDialogs();
                return Try("tap", "teams") && WaitForTeams();
            case "arrive": return WaitForTeams();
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
                MainContainer.MetaInventory.Heart -= int.Parse(what.Split(' ')[0]);  // "2 hearts"
                return true;
            case "have":
                return what == $"{MainContainer.MetaInventory.Heart} hearts" || what == $"{MainContainer.MetaInventory.CurrentCoin} coins";
            default: return false;
        }
    }

    /// <summary>Waits until the teams' dialog is open. If the game shows a gift first, the player unpacks it.</summary>
    /// <returns>False if the dialog didn't open in time.</returns>
    bool WaitForTeams() => run.PlayUntil(() =>
    {
        if (Popups.Top is GiftUnpackerPopup) hand.TapAnything(run.VisualRandom);
        return Popups.Top is ClanGamePopup;
    });
}
