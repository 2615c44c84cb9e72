using KXFrameWork.Rpc;

namespace Battle.Tests;

internal static class CallNames
{
    static CallNames() => DorrinContext.Default.AddAssemblies("battle", typeof(BattleInstance).Assembly, typeof(ClientTeamInfo).Assembly);

    /// <summary>"DoBattleOver" of a call to the view.</summary>
    public static string Of(byte[] packed) => MethodPacker.UnPack(null, packed).Method.Split('.')[^1];
}
