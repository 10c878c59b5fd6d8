using System.ComponentModel;

namespace Wemble.Events;

[Category("Lucky Claw")]
sealed class LuckyClawOptions
{
    [Option("How the player pays for the next try at the claw.")]
    public LuckyClawStateType ClawState { get => LuckyClawPref.State; set => LuckyClawPref.State = value; }

    [Option("The stage from which the claw draws next.")]
    public int ClawStage { get => LuckyClawPref.Stage; set => LuckyClawPref.Stage = value; }

    [Option("The number of tries in the claw's current stage.")]
    public int ClawRound { get => LuckyClawPref.Round; set => LuckyClawPref.Round = value; }

    [Option("Deletes the player's progress at the claw.")]
    public void ResetClaw() => LuckyClawPref.Period.Forget();
}
