using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Five pages on finding and founding a team. Each is remembered, so one that was broken off goes on where it was.</summary>
public sealed class ClanTutorial(ClanGamePopup dialog) : Component
{
    sealed record Step(string Key, ClanTabState Tab, Func<string> Words, Func<ClanGamePopup, Component?> Lit);

    static readonly Step[] steps =
    [
        new(ClanPrefs.JoinTeamTutorial, ClanTabState.JoinTeamTab, () => LocalizationTerms.Clan.Tutorial.JoinTeamBubble, dialog => dialog.Page<JoinTeamTab>()!.FirstRows),
        new(ClanPrefs.SearchTeamTutorial, ClanTabState.JoinTeamTab, () => LocalizationTerms.Clan.Tutorial.SearchTeamTutorial, dialog => dialog.Page<JoinTeamTab>()!.Search),
        new(ClanPrefs.CreateTeamTutorial, ClanTabState.CreateTeamTab, () => LocalizationTerms.Clan.Tutorial.CreateTeamBubble, dialog => dialog.Page<CreateTeamTab>()!.CreateButton),
        new(ClanPrefs.ChoiceTeamNameTutorial, ClanTabState.CreateTeamTab, () => LocalizationTerms.Clan.Tutorial.ChoiceNameBubble, dialog => dialog.Page<CreateTeamTab>()!.Form.NameLine),
        new(ClanPrefs.ChoiceTeamStateTutorial, ClanTabState.CreateTeamTab, () => LocalizationTerms.Clan.Tutorial.ChoiceTeamState, dialog => dialog.Page<CreateTeamTab>()!.Form.TypeLine),
    ];

    public static void SetAllDone(bool isDone)
    {
        foreach (var step in steps) Stored.Set(step.Key, isDone);
    }

    /// <summary>The hold ends with this component: at the finish, or with the dialog.</summary>
    protected override void Started()
    {
        MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);
        RunTutorial();
    }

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

    /// <summary>Only the first page has to be looked at for a second.</summary>
    void Show(Step step)
    {
        dialog.TryToChangeTab(step.Tab);
        var page = Spotlight.Show(dialog, step.Words()).Light(() => step.Lit(dialog)).Until(SpotlightClick.ClosesAnywhere, () =>
        {
            Stored.Set(step.Key, true);
            RunTutorial();
        });
        if (step == steps[0]) TutorialUiItems.FadeInItemsWithAnimation(new(page), () => Stored.Set(step.Key, true));
        else Stored.Set(step.Key, true);
    }
}
