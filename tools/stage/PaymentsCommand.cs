using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>Buys through each gateway while requests get lost and the game is killed by chance, and does the accounts after each start.</summary>
static class PaymentsCommand
{
    const int MostSteps = 14;

    static readonly PaymentMethods[] gateways = [PaymentMethods.Myket, PaymentMethods.Hilla, PaymentMethods.ZarinPal, PaymentMethods.CafeBazaarBilling];
    static readonly string[] paths = ["store/myket/pay", "store/hillapay/pay", "store/bazaar/pay", "myket/", "hillapay/", "bazaar/", "zarinpal/consume", "store/"];

    public static int Run(Options options)
    {
        var chance = new Random(options.Int("seed", 1));
        int kills = options.Int("kills", 1000) / gateways.Length;
        foreach (var gateway in gateways)
        {
            using var game = new PayingGame(gateway);
            for (int kill = 1; kill <= kills; kill++)
                if (BuyAndKill(game, chance) is { } mistake) return Program.Fail($"{gateway}, kill {kill}: {mistake}");
            Console.WriteLine($"{gateway}: {kills} kills, {game.Payments.Count} paid, {game.Granted} granted");
        }
        return 0;
    }

    static string? BuyAndKill(PayingGame game, Random chance)
    {
        bool isDone = chance.Next(2) == 0;
        var lost = new LocalServices.Fault("/payments/" + paths[chance.Next(paths.Length)]) { Times = 1, LosesReply = isDone, IsUnreachable = !isDone };
        var slow = new LocalServices.Fault("/payments/") { LateSeconds = .01 };
        game.World.Faults.Add(lost);
        game.World.Faults.Add(slow);
        int steps = chance.Next(MostSteps);
        game.Buy();
        game.PlayUntil(() => steps-- == 0);
        game.World.Faults.Clear();
        game.KillAndStart();
        game.LetPagesClose();
        return game.Mistake();
    }
}
