using Wemble.LocalServices;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// A player who wants one pack tries until told that it is there, while requests get lost, stores stutter and the game is killed by
/// chance. Then the accounts are done. Each gateway is tried as the stand-ins are, and with stores that nobody can ask after an order.
/// </summary>
static class PaymentsCommand
{
    const int MostSteps = 60;

    static readonly (PaymentMethods Method, bool CanAsk)[] gateways =
    [
        (PaymentMethods.Myket, false), (PaymentMethods.Hilla, false), (PaymentMethods.CafeBazaarBilling, false), (PaymentMethods.ZarinPal, false),
        (PaymentMethods.Myket, true), (PaymentMethods.Hilla, true), (PaymentMethods.CafeBazaarBilling, true),
    ];

    static readonly string[] paths = ["store/", "store/{0}/begin", "store/{0}/pay", "store/{0}/consume", "store/{0}/ask", "{0}/", "zarinpal/consume"];

    public static int Run(Options options)
    {
        var chance = new Random(options.Int("seed", 1));
        int kills = Math.Max(1, options.Int("kills", 1000) / gateways.Length);
        foreach (var (method, canAsk) in gateways)
        {
            using var game = new PayingGame(method, canAsk);
            int givenBack = 0;
            for (int kill = 1; kill <= kills; kill++)
                if ((WantOne(game, chance, ref givenBack) ?? CancelAndBuy(game)) is { } mistake) return Program.Fail($"{method}, {(canAsk ? "can be asked, " : "")}kill {kill}: {mistake}");
            Console.WriteLine($"{method}{(canAsk ? ", which can be asked" : "")}: {kills} kills, {game.Payments.Count} paid, {game.Granted} granted"
                + (givenBack == 0 ? "" : $"; {givenBack} more whose answer found nobody: the store gives them back"));
        }
        return 0;
    }

    static string? WantOne(PayingGame game, Random chance, ref int givenBack)
    {
        int paid = game.Payments.Count, told = game.Outcomes.Count;
        game.World.Faults.Add(Trouble(game, chance));
        game.World.Faults.Add(new("/payments/") { LateSeconds = .01 });
        if (chance.Next(4) == 0) game.Switches[(StoreStep)chance.Next((int)StoreStep.Purchase, (int)StoreStep.Ask)] = (StoreTrouble)chance.Next(5);
        game.Cancels = chance.Next(5) == 0;
        for (int steps = chance.Next(MostSteps); steps > 0; steps--)
        {
            bool hasIt = game.Outcomes.Skip(told).Any(outcome => outcome is Sale);
            if (!hasIt && !MainContainer.PurchaseHandler!.IsPurchasing) game.Buy();
            if (chance.Next(20) == 0) game.Run.TellFocused(true);
            if (chance.Next(20) == 0) game.Run.Play(chance.Next(50));
            game.PlayUntil(() => true);
        }
        game.World.Faults.Clear();
        game.KillAndStart();
        int inDoubt = game.Open.Count(order => order.Receipt == null);
        game.LetPagesClose();
        game.Rest();
        int unheard = game.GiveBack();
        givenBack += unheard;
        if (unheard > (game.CanAsk ? 0 : inDoubt)) return $"{unheard} payments were forgotten, and {inDoubt} orders in doubt";
        return game.Payments.Count > paid + 1 ? $"charged {game.Payments.Count - paid} times" : game.Mistake();
    }

    static Fault Trouble(PayingGame game, Random chance)
    {
        string path = "/payments/" + string.Format(System.Globalization.CultureInfo.InvariantCulture, paths[chance.Next(paths.Length)], game.StoreName);
        int times = chance.Next(1, 4);
        return chance.Next(5) switch
        {
            0 => new(path) { Times = times, LosesReply = true },
            1 => new(path) { Times = times, IsUnreachable = true },
            2 => new(path) { Times = times, IsCutInHalf = true },
            3 => new(path) { Times = times, LateSeconds = 20 },
            _ => new(path) { Times = times, Status = chance.Next(2) == 0 ? 500 : 401 },
        };
    }

    /// <summary>A cancel never stands in the way of the next purchase.</summary>
    static string? CancelAndBuy(PayingGame game)
    {
        foreach (bool cancels in (bool[])[true, false])
        {
            game.Cancels = cancels;
            game.Buy();
            game.Rest();
            if (game.Outcomes[^1] is Sale == cancels) return cancels ? "a cancelled purchase was sold" : $"after a cancel nothing can be bought: {game.Outcomes[^1]}";
        }
        return game.Mistake();
    }
}
