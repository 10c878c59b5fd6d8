using System.ComponentModel;

namespace Wemble.Events;

sealed class LuckyClawOptions
{
    const string Group = "Lucky claw";

    [Category(Group)] public LuckyClawStateType State { get => LuckyClawPref.State; set => LuckyClawPref.State = value; }
    [Category(Group)] public int Stage { get => LuckyClawPref.Stage; set => LuckyClawPref.Stage = value; }
    [Category(Group)] public int Round { get => LuckyClawPref.Round; set => LuckyClawPref.Round = value; }
    [Category(Group)] public void Wipe() => LuckyClawPref.Reset();
}
