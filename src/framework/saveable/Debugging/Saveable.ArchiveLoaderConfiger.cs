using System.Collections;
using MLib.Files;

namespace KXFrameWork.SPojo;

public abstract partial class Saveable
{
    public static partial class DebugFacade
    {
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
