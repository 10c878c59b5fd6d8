using System.ComponentModel;

namespace Wemble.Gifts;

[Category("Adverts")]
sealed class TicketsOptions(Run run)
{
    [Option("As if a video for a ticket had been watched.")]
    public void EarnTicket() => run.Get<RewardVideoLogic>().SeeVideoFinished();

    [Option("The next video for a ticket may be watched now.")]
    public void EndTicketWait() => RewardVideoPref.LastVideoFinishedTime = run.Clock.Now.AddDays(-1);

    [Option("Forgets the tickets that were earned.")]
    public void ClearTickets() => run.Get<RewardVideoLogic>().ClearCurrentData();
}
