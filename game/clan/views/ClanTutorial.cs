using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>
/// Explains in five steps how to find and how to found a team. Each step is saved as done, so that the player can continue after closing
/// the dialog.
/// </summary>
public sealed class ClanTutorial(ClanGamePopup dialog) : Component
{
    /// <param name="FindTarget">Finds the part of the dialog that is highlighted.</param>
    sealed record Step(string Key, ClanTabState Tab, Func<string> Text, Func<ClanGamePopup, Component?> FindTarget);

    static readonly Step[] steps =
    [
        new(ClanPrefs.JoinTeamTutorial, ClanTabState.JoinTeamTab,
            () => LocalizationTerms.Clan.Tutorial.JoinTeamBubble, dialog => dialog.Page<JoinTeamTab>()!.FirstRows),
        new(ClanPrefs.SearchTeamTutorial, ClanTabState.JoinTeamTab,
            () => LocalizationTerms.Clan.Tutorial.SearchTeamTutorial, dialog => dialog.Page<JoinTeamTab>()!.SearchButton),
        new(ClanPrefs.CreateTeamTutorial, ClanTabState.CreateTeamTab,
            () => LocalizationTerms.Clan.Tutorial.CreateTeamBubble, dialog => dialog.Page<CreateTeamTab>()!.CreateButton),
        new(ClanPrefs.ChoiceTeamNameTutorial, ClanTabState.CreateTeamTab,
            () => LocalizationTerms.Clan.Tutorial.ChoiceNameBubble, dialog => dialog.Page<CreateTeamTab>()!.Form.NameLine),
        new(ClanPrefs.ChoiceTeamStateTutorial, ClanTabState.CreateTeamTab,
            () => LocalizationTerms.Clan.Tutorial.ChoiceTeamState, dialog => dialog.Page<CreateTeamTab>()!.Form.TypeLine),
    ];

    public static void SetAllDone(bool isDone)
    {
        foreach (var step in steps) Stored.Set(step.Key, isDone);
    }

    protected override void Started()
    {
        // No greetings open meanwhile. The lock ends when this component is removed, at the end of the tutorial or together with the
        // dialog.
        MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);
        RunTutorial();
    }

    /// <summary>Shows the next step that isn't done. Steps about tabs that the dialog doesn't have are skipped.</summary>
    void RunTutorial()
    {
        foreach (var step in steps.Where(step => !Stored.Bool(step.Key)))
        {
            if (dialog.Tabs.Contains(step.Tab))
            {
                Show(step);
                return;
            }
            Stored.Set(step.Key, true);
        }
        ClanPrefs.SetShownMainTutorial();
        Remove();
    }

    void Show(Step step)
    {
        dialog.TryToChangeTab(step.Tab);
        var spotlight = Spotlight.Show(dialog, step.Text()).Light(() => step.FindTarget(dialog));
        spotlight.SetClickMode(SpotlightClick.ClosesAnywhere, OnClicked);

        // The first step ignores clicks until it has faded in, and is done then. The others are done at once, even if the player closes the
        // dialog without a click.
        bool isFirst = step == steps[0];
        TutorialUiItems.FadeInItemsWithAnimation(new(spotlight), onComplete: isFirst ? SetDone : null);
        if (!isFirst)
        {
            spotlight.IgnoreClicksSeconds = 0;
            SetDone();
        }

        void SetDone() => Stored.Set(step.Key, true);

        void OnClicked()
        {
            SetDone();  // on a slow computer the click may come just before the first step has faded in
            RunTutorial();
        }
    }
}
