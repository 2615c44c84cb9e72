using System.Collections;
using System.Text;
using MLib.Files;

namespace KXFrameWork.SPojo;

public abstract partial class Saveable
{
    /// <summary>Lets developers watch what is submitted, and how many objects there are.</summary>
    public static class DebugFacade
    {
        private static readonly IKXLogger arrayPoolLogger = KXLogManager.GetLogger("ArrayPool");

        private static SubmitStatics last = new();

        /// <summary>Hears of each submit: its number, how many objects changed for nothing, the records, and the log.</summary>
        public static Action<int, int, IDictionary?, IReadOnlyList<string>>? SubmitRuntimeAction { get; set; }

        /// <summary>Turns records of all domains into lines of their logs; null while nobody wants one.</summary>
        internal static Func<IDictionary, string>? Data2String { get; private set; }

        public static void EnableSubmitLog(Func<IDictionary, string> data2String) => Data2String = data2String;
        public static void DisableSubmitLog() => Data2String = null;

        /// <summary>Makes the object as empty as a new one.</summary>
        public static void ResetPojo(Saveable pojo) => pojo.ClearToNew();

        /// <summary>The figures of the domain that submitted last.</summary>
        public static string GetSubmitStatics() => last.GetSubmitStatics();

        /// <inheritdoc cref="SaveNameUtils.GetClassName"/>
        public static string? GetClassName(string saveName) => SaveNameUtils.GetClassName(saveName);

        /// <param name="topCount">So many of the classes with the most objects get a line.</param>
        public static string GetSavebleStatics(string head, int topCount)
        {
            var all = LifeCount.All.OrderByDescending(static one => one.Value.Lived).ToList();
            var (lived, temporary) = (all.Sum(static one => one.Value.Lived), all.Sum(static one => one.Value.NoSubmit));
            var text = new StringBuilder()
                .Append("{0}SPOJO统计 [{1:n0}] = NS [{2:n0}] + S [{3:n0}].".f(head, lived, temporary, lived - temporary)).Append('\n');
            foreach (var (type, count) in all.Take(topCount))
                text.Append("{0} [{1:n0}] = {2:n0} - {3:n0}".f(type, count.Lived, count.Created, count.Destroyed)).Append('\n');
            return text.ToString();
        }

        public static void LogResourceUsageInfo()
        {
            if (arrayPoolLogger.IsDebugEnabled)
                arrayPoolLogger.Debug(ArrayPoolG<char>.Shared.DebugString);
            if (logger.IsDebugEnabled)
                logger.Debug(GetSavebleStatics("", 5));
        }

        internal static void Submitted(SubmitStatics statics, IDictionary? submitted, IReadOnlyList<string> lines)
        {
            last = statics;
            LogResourceUsageInfo();
            SubmitRuntimeAction?.Invoke(statics.SubmitSeq, statics.SkippedSubmitThisRound, submitted, lines);
        }

        /// <summary>Lets developers watch what is loaded.</summary>
        public static class ArchiveLoaderConfiger
        {
            /// <summary>Hears of each root: what it was, the root, the records that nobody refers to, and what was wrong.</summary>
            public static Action<string, Saveable?, IDictionary, IReadOnlyList<string>>? ServerDataAfterLoad { get; set; }

            /// <summary>A file that gets the names of all objects, each below the attribute that leads to it.</summary>
            public static string? CreateSeqDebugFile { get; set; }

            /// <summary>For programs that compare with an older loader: takes the records that only that one left over, or null.</summary>
            public static Action<string[]?>? OnDiffFromV0 { get; set; }

            /// <summary>How long <see cref="ServerDataAfterLoad"/> took the last time, in ticks.</summary>
            public static long DebugTime { get; private set; }

            /// <summary>What was wrong with the data that any domain took in last.</summary>
            public static IReadOnlyList<string> WarnInfo { get; internal set; } = [];

            /// <summary>Until it is disposed of, nobody watches, and loading is as fast as it can be.</summary>
            public static IDisposable FullReleaseSpeed
            {
                get
                {
                    var before = (CreateSeqDebugFile, ServerDataAfterLoad);
                    (CreateSeqDebugFile, ServerDataAfterLoad) = (null, null);
                    return new Finally(() => (CreateSeqDebugFile, ServerDataAfterLoad) = before);
                }
            }

            internal static void Loaded(Saveable root, SavedArchive archive, ArchiveLoader pass)
            {
                if (CreateSeqDebugFile is { } file)
                    File.AppendAllText(file.CreateDirForFile(),
                        $"_______________新版本遍历RumtimeData的序列_______________\n{new FamilyDump(namesOnly: true).Write(root)}");
                var start = SharedG.TS;
                ServerDataAfterLoad?.Invoke("[{0}] 新版本，原有 [{1}] 个。".f(root.Id(), archive.Count), root, archive.OrphanData(), pass.WarningInfo);
                DebugTime = SharedG.TS - start;
            }

            private sealed class Finally(Action action) : IDisposable
            {
                public void Dispose() => action();
            }
        }
    }
}
