/*
 * Compares reading messages and rows through type models with generated accessors and through
 * models without them, and prints one Markdown table. Measure times the registration first, then
 * binds the array pool, builds a Case for each type, lets all cases take turns for four seconds
 * and only then measures them one after another. Each Case owns a stream that its constructor
 * fills once and that both models read, so the two halves of a turn differ only in the model.
 */
using System.Diagnostics;
using System.Text;

namespace Accessors.Bench;

/// <summary>
/// Reads the same messages and rows with accessors and without, in turns, so that whatever else the machine does meets both.
/// The best turn of each counts.
/// </summary>
internal static class InTurns
{
    /// <summary>
    /// For each type both models read 300 × 200 = 60,000 times, not counting the warm-up.
    /// </summary>
    private const int Turns = 300;
    private const int Reads = 200;

    private static readonly TimeSpan warmUp = TimeSpan.FromSeconds(4);
    private static readonly Type[] messages =
        [typeof(RankUser), typeof(BattleSyncMessage), typeof(CellInfo), typeof(RoleInfo), typeof(Email), typeof(BonusMsgDTO)];
    private static readonly Type[] rows = [typeof(Skill), typeof(Gamecard), typeof(BattleRoleBean), typeof(InfiniteFloorBean)];

    public static void Measure()
    {
        // Has to stay first: the models below run the same Do methods, and what the runtime
        // compiles for them would then be missing from this time.
        var registering = Register();
        // As in the game, buffers come from the platform's pools.
        Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
        Case[] cases =
        [
            .. Cases(messages, new SerHelper(PBSerHelperArgs.Instance), MessageModel(new()), MessageModel(null)),
            .. Cases(rows, new SerHelper(new ConfigTableSerHelperArgs()), RowModel(new()), RowModel(null)),
        ];
        // The runtime compiles what is used much a second time, for all types at once as in a game.
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < warmUp;)
            foreach (var one in cases)
                one.TakeTurn();
        var text = new StringBuilder($"Registering all accessors, in a program that has loaded its libraries: {registering:0.0} ms\n\n| | without accessors | with accessors | ratio |\n|---|---:|---:|---:|\n");
        foreach (var one in cases)
            text.Append(one.Measure());
        Console.Write(text);
    }

    private static double Register()
    {
        // Using a registry and creating two messages before the clock starts keeps the loading of
        // their libraries out of the result.
        var registry = new Booster();
        registry.RegisterTypeDevOnly(new RankUser().GetType());
        _ = new CellInfo();
        var start = Stopwatch.GetTimestamp();
        new DefaultProtoBufBoost_AutoGen().Do(registry);
        new CTProtoBufBoost_AutoGen().Do(new());
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>
    /// Lazy, but the spread in Measure enumerates it just once, so each type gets one Case.
    /// </summary>
    private static IEnumerable<Case> Cases(Type[] types, SerHelper samples, RuntimeTypeModel with, RuntimeTypeModel without) =>
        types.Select(type => new Case(type, samples.DeepCreate(type)!, with, without));

    /// <summary>
    /// With null no accessors are registered; everything else about the two models is the same.
    /// </summary>
    private static RuntimeTypeModel MessageModel(DefaultProtoBufBoost_AutoGen? accessors)
    {
        var model = TypeModel.Create("messages");
        accessors?.Do(model.Booster);
        DirectProtoBufTools.AddUserDefinedTypes(model);
        return model;
    }

    private static RuntimeTypeModel RowModel(CTProtoBufBoost_AutoGen? accessors)
    {
        var context = new CTContext("bench", ContainerImpl.CreateContainer("bench"), new("bench"), enableSubBeanIndex: false);
        context.PBTools.ResetEx(KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrdered(), disableHotFix: true, accessors, null);
        return context.PBTools.TheTypeModel!;
    }

    private sealed class Case
    {
        private readonly Type type;
        private readonly RuntimeTypeModel with, without;
        private readonly MemoryStream bytes = new();

        public Case(Type type, object sample, RuntimeTypeModel with, RuntimeTypeModel without)
        {
            (this.type, this.with, this.without) = (type, with, without);
            // Both models read what the model without accessors wrote, so a difference in time
            // can't come from the input.
            without.Serialize(bytes, sample);
        }

        /// <returns>Nanoseconds for a message.</returns>
        public (double With, double Without) TakeTurn() => (Read(with), Read(without));

        public string Measure()
        {
            // ToArray makes the turns happen once. Without it each Min below would run 300 turns
            // of its own, and the two results would no longer come from the same turns.
            var turns = Enumerable.Range(0, Turns).Select(_ => TakeTurn()).ToArray();
            var (fast, slow) = (turns.Min(static one => one.With), turns.Min(static one => one.Without));
            // Below 1 the accessors win: 600 ns with them against 900 ns without gives 0.67.
            return $"| {type.Name}, {bytes.Length} B | {slow:0} ns | {fast:0} ns | {fast / slow:0.00} |\n";
        }

        private double Read(RuntimeTypeModel model)
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Reads; i++)
            {
                // Writing the sample and each read leave the position at the end, where the next
                // read would find nothing.
                bytes.Position = 0;
                model.Deserialize(bytes, null, type);
            }
            return Stopwatch.GetElapsedTime(start).TotalNanoseconds / Reads;
        }
    }
}
