using System.ComponentModel;
using System.ComponentModel.DataAnnotations;

namespace Wemble.Passes;

[Category("Mini SeasonPass")]
sealed class MiniSeasonPassOptions
{
    static MiniSeasonPassContainer Pass => MainContainer.MiniSeasonPassContainer;

    [Option("What the setters of this group write."), Range(0, 2000)]
    public int MiniSeasonValue { get; set; }

    [Option("Forgets Tea Week's steps, ticket, hearts, lessons and kept gifts.")]
    public void ResetProgress()
    {
        Pass.Controller.ResetProgress();
        MiniSeasonPassPref.ResetTutorials();
        MiniSeasonPassPref.NotClaimedRewards = [];
    }

    [Option("Tea Week stands at step MiniSeasonValue.")]
    public void SetStep()
    {
        Pass.Progress.currentStep = MiniSeasonValue;
        Pass.Save();
    }

    [Option("MiniSeasonValue medals wait to go onto Tea Week's bar.")]
    public void SetCollectedPoint() => Pass.CollectedPoint = MiniSeasonValue;
}
