namespace Wemble.Stage;

static class ShotCommand
{
    public static int Run(Options options) => throw new NotImplementedException(options.Language);
}
