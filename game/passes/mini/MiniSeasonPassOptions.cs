using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.Foundation;

namespace Wemble.Passes;

sealed class MiniSeasonPassOptions
{
    const string Group = "Mini SeasonPass";

    static MiniSeasonPassContainer Pass => MainContainer.MiniSeasonPassContainer;

    [Category(Group), Range(0, 2000)] public int MiniSeasonValue { get; set; }

    [Category(Group)] public void SetCollectedPoint() => Pass.CollectedPoint = MiniSeasonValue;

    [Category(Group)]
    public void SetStep()
    {
        Pass.Progress.currentStep = MiniSeasonValue;
        Pass.Save();
    }

    [Category(Group), Description("Steps, premium, hearts, lessons and kept gifts.")]
    public void ResetProgress()
    {
        Pass.Controller.ResetProgress();
        MiniSeasonPassPref.ForgetLessons();
        MiniSeasonPassPref.NotClaimedRewards = [];
    }
}
