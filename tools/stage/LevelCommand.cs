namespace Wemble.Stage;

static class LevelCommand
{
    public static int Run(Options options) => throw new NotImplementedException(options.Language);
}
