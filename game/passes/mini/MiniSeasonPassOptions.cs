using System.ComponentModel;
using Wemble.Foundation;

namespace Wemble.Passes;

sealed class MiniSeasonPassOptions
{
    const string Group = "Mini pass";

    static MiniSeasonPassContainer Pass => MainContainer.MiniSeasonPassContainer;

    [Category(Group)] public int CollectedMedals { get => Pass.CollectedPoint; set => Pass.CollectedPoint = Math.Max(0, value); }

    [Category(Group)] public void GivePremium() => Pass.Controller.IncreaseHeartAndSetAsPurchased();
    [Category(Group)] public void ResetProgress() => Pass.Controller.ResetProgress();
}
