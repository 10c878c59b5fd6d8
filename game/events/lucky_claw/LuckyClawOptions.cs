using System.ComponentModel;

namespace Wemble.Events;

[Category("Lucky Claw")]
sealed class LuckyClawOptions
{
    [Option("Where the claw's event stands.")]
    public LuckyClawStateType ClawState { get => LuckyClawPref.State; set => LuckyClawPref.State = value; }

    [Option("The claw's stored stage.")]
    public int ClawStage { get => LuckyClawPref.Stage; set => LuckyClawPref.Stage = value; }

    [Option("The claw's stored round.")]
    public int ClawRound { get => LuckyClawPref.Round; set => LuckyClawPref.Round = value; }

    [Option("Forgets the claw's progress.")]
    public void ResetClaw() => LuckyClawPref.Period.Forget();
}
