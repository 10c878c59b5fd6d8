using System.ComponentModel;

namespace Wemble.Gifts;

[Category("Adverts")]
sealed class TicketsOptions(Run run)
{
    [Option("Gives the ticket for a video without showing the video.")]
    public void EarnTicket() => run.Get<RewardVideoLogic>().SeeVideoFinished();

    [Option("Ends the wait for the next video for a ticket.")]
    public void EndTicketWait() => RewardVideoPref.LastVideoFinishedTime = run.Clock.Now.AddDays(-1);

    [Option("Forgets the tickets that were earned.")]
    public void ClearTickets() => run.Get<RewardVideoLogic>().ClearCurrentData();
}
