/*
 * Wraps one named logger and looks up the real one on first use. Calls go through Inner, which
 * asks Find for the manager and Create for the logger, then keeps the result in a field. Write
 * hands the line to Pass, which picks the method for the level. Failures caught on the way end in
 * Report, which counts them for ExcptionCount.
 */
namespace KXFrameWork.Common;

public abstract partial class KXLogManager
{
    /// <summary>
    /// Takes the line to the logging stack, or to the console while there is none and when the stack fails: whoever
    /// logs gets no exception and loses no line from Info up.
    /// </summary>
    private sealed class KXLoggerSafeWrapper(string name) : AbstractKXLogger
    {
        private readonly object creation = new();
        private volatile IKXLogger? inner;

        public override object? Final => Inner.Final;

        public override void SetAPIFailBack(KXLogLevel level, string target, KXLogLevel level1) =>
            Try(one => one.SetAPIFailBack(level, target, level1));

        public override bool IsEnabled(KXLogLevel level)
        {
            // A dropped level returns before Touched is set, so asking for it does not make
            // NoTouch give out real loggers.
            if (Drops(level))
                return false;
            Touched = true;
            try
            {
                return Inner.IsEnabled(level);
            }
            catch (Exception failure)
            {
                Report(failure);
                return false;
            }
        }

        public override void Enable(KXLogLevel level, bool on) => Try(one => one.Enable(level, on));

        /// <summary>Kept once it comes from the logging stack; the console only stands in.</summary>
        private IKXLogger Inner
        {
            get
            {
                if (inner is { } found)
                    return found;
                // Find may wait for the stack to start, so it runs before the lock is taken.
                if (Find(name) is not { } manager)
                    return FailBackLogger.Instance;
                // Checked again under the lock: of two threads that both saw null, the second
                // takes the logger the first made.
                lock (creation)
                    return inner ?? Create(manager);
            }
        }

        private IKXLogger Create(KXLogManager manager)
        {
            try
            {
                var made = manager.GetLoggerInner(name);
                // Not kept, so the next call asks the manager again.
                if (made == FailBackLogger.Instance)
                    return made;
                // Set before inner, whose volatile write makes sure that a thread seeing the
                // logger sees its levels too.
                Levels = (made as AbstractKXLogger)?.Levels;
                return inner = made;
            }
            catch (Exception e)
            {
                Mini.Error(e, "日志[{0}]创建失败", name);
                // Kept, unlike above: after a failed creation this logger stays on the console and
                // does not try again.
                return inner = FailBackLogger.Instance;
            }
        }

        protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args)
        {
            Touched = true;
            try
            {
                Pass(Inner, level, e, message, args);
            }
            catch (Exception failure)
            {
                // Trace and Debug lines are lost here; Info, Warn, Error and Fatal are repeated on
                // the console, ahead of the failure report.
                if (level >= KXLogLevel.Info)
                    Pass(FailBackLogger.Instance, level, e, message, args);
                Report(failure);
            }
        }

        private static void Pass(IKXLogger to, KXLogLevel level, Exception? e, string message, object?[] args)
        {
            // Trace, Debug and Info have no overload for an exception, so e is left out for them.
            switch (level)
            {
                case KXLogLevel.Trace: to.Trace(message, args); break;
                case KXLogLevel.Debug: to.Debug(message, args); break;
                case KXLogLevel.Info: to.Info(message, args); break;
                case KXLogLevel.Warn when e is null: to.Warn(message, args); break;
                case KXLogLevel.Warn: to.Warn(e, message, args); break;
                case KXLogLevel.Error when e is null: to.Error(message, args); break;
                case KXLogLevel.Error: to.Error(e, message, args); break;
                case KXLogLevel.Fatal when e is null: to.Fatal(message, args); break;
                case KXLogLevel.Fatal: to.Fatal(e, message, args); break;
            }
        }

        private void Try(Action<IKXLogger> change)
        {
            Touched = true;
            try { change(Inner); }
            catch (Exception failure) { Report(failure); }
        }

        private static void Report(Exception failure)
        {
            // Goes to Mini and not to Inner, so that reporting does not call the failing logger
            // again.
            Mini.Error(failure, "日志系统内部异常");
            Interlocked.Increment(ref exceptionCount);
        }
    }
}
