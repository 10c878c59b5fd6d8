using System.ComponentModel;

namespace Wemble.Events;

[Category("DecorationEvent")]
sealed class DecorationEventOptions
{
    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    [Option("Switches the fair off; when it opens again, it has its first scene again.")]
    public void ClearDecorationEvent() => Fair.Clear();

    [Option("Opens or closes the fair, as an entry of the map does.", OptionPlace.Map)]
    public void CheckFair() => Fair.Check();

    [Option("The fair is a day older.", OptionPlace.Map)]
    public void LetAFairDayPass()
    {
        (Fair.Prefs.StartTime, Fair.Prefs.FinishTime) = (Fair.Prefs.StartTime?.AddDays(-1), Fair.Prefs.FinishTime?.AddDays(-1));
        Fair.Check();
    }
}
