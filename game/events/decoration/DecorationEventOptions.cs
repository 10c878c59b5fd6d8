using System.ComponentModel;

namespace Wemble.Events;

[Category("DecorationEvent")]
sealed class DecorationEventOptions
{
    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    [Option("Closes the fair. When it opens again, its opening scene is played again.")]
    public void ClearDecorationEvent() => Fair.Clear();

    [Option("Checks whether the fair should open or close now, as when the player enters the map.", OptionPlace.Map)]
    public void CheckFair() => Fair.OpenOrClose();

    [Option("Moves the start and the end of the fair one day back.", OptionPlace.Map)]
    public void LetAFairDayPass()
    {
        var start = Fair.Prefs.StartTime;
        var finish = Fair.Prefs.FinishTime;
        Fair.Prefs.StartTime = start?.AddDays(-1);
        Fair.Prefs.FinishTime = finish?.AddDays(-1);
        Fair.OpenOrClose();
    }
}
