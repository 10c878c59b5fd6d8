using System.ComponentModel;
using Wemble.Foundation;

namespace Wemble.Events;

sealed class DecorationEventOptions
{
    const string Group = "DecorationEvent";

    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    [Category(Group)] public int Blossoms { get => CurrencyCollectionPref.CurrencyCollectedPoint; set => CurrencyCollectionPref.CurrencyCollectedPoint = Math.Max(0, value); }

    [Category(Group)] public void Check() => Fair.Check();
    [Category(Group)] public void ClearDecorationEvent() => Fair.Clear();

    [Category(Group)]
    public void LetADayPass()
    {
        (Fair.Prefs.StartTime, Fair.Prefs.FinishTime) = (Fair.Prefs.StartTime?.AddDays(-1), Fair.Prefs.FinishTime?.AddDays(-1));
        Fair.Check();
    }
}
