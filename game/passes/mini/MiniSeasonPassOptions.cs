using System.ComponentModel;
using System.ComponentModel.DataAnnotations;

namespace Wemble.Passes;

[Category("Mini SeasonPass")]
sealed class MiniSeasonPassOptions
{
    static MiniSeasonPassContainer Pass => MainContainer.MiniSeasonPassContainer;

    [Option("The number that the actions of this group store."), Range(0, 2000)]
    public int MiniSeasonValue { get; set; }

    [Option("Forgets Tea Week's steps, ticket, hearts, lessons and kept gifts.")]
    public void ResetProgress()
    {
        Pass.Controller.ResetProgress();
        MiniSeasonPassPref.ResetTutorials();
        MiniSeasonPassPref.NotClaimedRewards = [];
    }

    [Option("Sets Tea Week's step to MiniSeasonValue.")]
    public void SetStep()
    {
        Pass.Progress.currentStep = MiniSeasonValue;
        Pass.Save();
    }

    [Option("Collects MiniSeasonValue medals, which Tea Week's bar shows when its dialog opens.")]
    public void SetCollectedPoint() => Pass.CollectedPoint = MiniSeasonValue;
}
