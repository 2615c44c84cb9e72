using System.Globalization;
using MLib.Files;

namespace KXFrameWork.Common;

public static partial class Pellix
{
    /// <summary>The thread that it works on, which begins with the first line.</summary>
    private static class Agent
    {
        private static readonly Lazy<KXPoolFiber> fiber = new(Start);

        public static KXPoolFiber Fiber => fiber.Value;

        private static KXPoolFiber Start()
        {
            var fiber = new KXPoolFiber("Pellix");
            PellixStatus.Touched = true;
            // Other threads wait for this one here, so it logs nothing either.
            fiber.Enqueue(Remember);
            fiber.Enqueue(PelixIceConfig.DisablePing ? static () => logger.Info("Pelix ping disabled") : static () => Ping(again: true));
            fiber.Start();
            ApplicationEventHub.OnExit += () =>
            {
                ShutDown = true;
                fiber.Enqueue(fiber.Stop);
            };
            return fiber;
        }

        /// <summary>The watcher of the last start.</summary>
        private static void Remember()
        {
            if (PelixIceConfig.SaveFile is { } file && file.TryReadAllText() is { } saved)
            {
                if (saved.Split(':') is [var host, var port, ..] parts && host.Visible())
                    SetRemote("本地文件", new(
                        parts is [_, _, var https] && bool.TryParse(https, out var isHttps) && isHttps, host,
                        uint.TryParse(port, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0));
                else
                {
                    logger.Error("₪Pellix SaveFile Context invalid. [{0}]", saved);
                    file.SafeDeleteFile();
                }
            }
            else if (PelixIceConfig.PassiveModeFile.ExistsAsFile())
            {
                PelixIceConfig.CacheLogEvenNoHost = true;
                logger.Info("₪Pellix passive mode when booted.");
                KXSpecialVersionInfo.Remove("主动日志");
                KXSpecialVersionInfo.Append("被动日志");
            }
            else
                logger.Info("₪Pellix has no svr info when booted.");
        }
    }
}
