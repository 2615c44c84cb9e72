/*
 * Boots the libraries, greets two guests from the container through the log, then signals the exit
 * and flushes the log. Folder, culture and boot action are set before BootLoader runs.
 */
using System.Globalization;
using ConsoleSample;

// Refuses two or more arguments, or a single one that starts with a dash.
if (args is [_, _, ..] or [['-', ..]])
{
    Console.Error.WriteLine("usage: ConsoleSample [FOLDER]");
    return 2;
}

// First of all: where the program keeps its files, and how it writes numbers and dates.
MLibSupportConfigWin.ProjectRoot = args is [var folder, ..] ? folder : AppContext.BaseDirectory;
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = Mini.CultureInfoZhCN ?? CultureInfo.InvariantCulture;
HighResolutionTimerDefaultConfig.Enable = true;

BootLoaderConfig.ManulBootAction = () =>
{
    SampleLink.Link();
    OrderedManualBootLoader.Do();
};
BootLoader.Toucher.Do("ConsoleSample");

var logger = KXLogManager.GetLogger("Sample");
foreach (var name in new[] { "host", "visitor" })
    logger.Info("{0}：今日{1}", Container.Resolve<Guest>(name)!.Name, Solo<IWeather>.One!.Forecast());

ApplicationEventHub.InvokeWhenAppExit();
KXLogManager.Flush();
KXLogManagerBinder.InstantShutDownWhenAppExit();
return 0;
