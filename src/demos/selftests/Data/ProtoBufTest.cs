/*
 * Packs one DoBattleSync call into bytes and has PackedMethodExecutor invoke it repeatedly under a
 * timer. ProtobufProfile sets MWPBConfig.DisableAutoCompile for the run, resets the usage
 * counters, checks that each call succeeds and logs the counters. BattleView is the receiver,
 * enabled in the lazily built context.
 */
using K7;

namespace Merrow;

/// <summary>Reads and runs what a battle sends its screen in each frame, a hundred times, and tells what that took.</summary>
public static class ProtoBufTest
{
    private const int Times = 100;

    /// <summary>
    /// Built at the first access to Value and then kept; if the factory throws, later accesses
    /// throw the same exception again.
    /// </summary>
    private static readonly Lazy<TolvarContext> context = new(static () =>
    {
        var made = new TolvarContext("MWCodeReview", link: false, cleanPluginMode: true, readyToServe: true);
        made.AddAssembliesWithDorrin(nameof(ProtoBufTest), typeof(FieldInfo));
        made.Enable(typeof(BattleView));
        return made;
    });

    public static void ProtobufProfile()
    {
        var call = Record();
        var before = MWPBConfig.DisableAutoCompile;
        MWPBConfig.DisableAutoCompile = true;
        try
        {
            RuntimeTypeModel.Default.RunStatus.ResetDeserCounters();
            The<IDefaultProtobufBooster>.SafeDo(static one => one.ResetUsage());
            using (ExeTimer.GetEndIndent("PackedCall", static line => Mini.Success(line)))
                for (var i = 0; i < Times; i++)
                    Check.Equal(ErrorCode.Success, PackedMethodExecutor.Invoke(call, null, oc: context.Value).Code);
            Mini.Info("{0}", RuntimeTypeModel.Default.RunStatus.Info);
            Mini.Info("{0}", The<IDefaultProtobufBooster>.May?.Usage);
        }
        finally
        {
            // The setting is static, so it is put back even if a call fails; otherwise later code
            // would run with the changed value.
            MWPBConfig.DisableAutoCompile = before;
        }
    }

    /// <summary>A call as battles pack it, with eight fighters a side.</summary>
    private static byte[] Record()
    {
        List<RoleInfo> roles = [.. Enumerable.Range(0, 16).Select(static i => new RoleInfo { Id = i })];
        // Team 1 lists roles 0 to 7 of the 16; team 2 is given only its Id.
        List<TeamInfo> teams = [new() { Id = 1, Roles = roles[..8].ConvertAll(static one => one.Id).ToArray() }, new() { Id = 2 }];
        List<CardInfo> cards = [.. Enumerable.Range(0, 8).Select(static i => new CardInfo { Id = i })];
        return MethodPacker.Void.Serialize("BattleView.DoBattleSync", new FieldInfo(), teams, roles, cards, [], null, null);
    }

    [KXService(disabledByDefault: true, noGlobal: true)]
    public sealed class BattleView
    {
        /// <summary>
        /// The empty body adds no work of its own to the timing.
        /// </summary>
        [KXSMethodLong] public void DoBattleSync(FieldInfo fieldInfoInfo, List<TeamInfo> teamInfos, List<RoleInfo> roleInfos, List<CardInfo> cardInfos) { }
    }
}
