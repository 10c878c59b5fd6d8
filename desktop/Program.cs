namespace Wemble.Desktop;

static class Program
{
    static int Main(string[] args)
    {
        Console.WriteLine($"stage");
        return 0;
    }
}
