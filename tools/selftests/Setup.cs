/*
 * Binds the implementations that are looked up through Solo, links the library modules and
 * registers assemblies with DorrinContext. Begin has to run before code that relies on these; a
 * later call returns at once. Files of the run belong in a new temp folder, which ProjectRoot
 * points to and which is deleted when the process exits.
 */
using KXFrameWork.Basalt;
using KXFrameWork.Dynamic;
using KXFrameWork.Reflection;
using KXFrameWork.Rpc.SignalR;
using RV58.Server.Shared;

namespace SelfTests.Runner;

/// <summary>Links what self-tests need of a game: the same services, without a window.</summary>
public static class Setup
{
    private static bool begun;

    public static void Begin()
    {
        if (begun)
            return;
        begun = true;
        var folder = Directory.CreateTempSubdirectory("selftests").FullName;
        // A file that is still open can make the deletion throw, which must not disturb the exit.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Mini.EatException(() => Directory.Delete(folder, recursive: true));
        MLibSupportConfigWin.ProjectRoot = folder;
        // With this binding, what is logged through KXLogManager reaches Log, where errors are
        // kept for TakeErrors.
        Solo<KXLogManager>.Bind(Log.Instance);
        Solo<IDefaultProtobufBooster>.Bind(new DefaultProtoBufBoost_AutoGen());
        Solo<ICTProtobufBooster>.Bind(new CTProtoBufBoost_AutoGen());
        Solo<IBasaltRoomSetupRestAPI>.Bind(BasaltRoomSetupEngineImpl.Instance);
        NJson.Link();
        Solo<IYamlTool, YamlToolImpl>.Bind();
        Solo<IKXPlatformSupport, KXPlatformSupportImpl>.Bind();
        MLib461.Link();
        SignalRClient.Link();
        KXRPC.Link();
        KXFrameWork.Net.KCP.Link();
        RpcStringServiceConfig.DisableUpDown();
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = true;
        Dorrin.Boot(DorrinContext.Default);
        Solo<IDorrin>.Bind(DorrinContext.Default);
        KnowRootSPojoTypes.Bind();
        // Each type serves only to find its assembly.
        DorrinContext.Default.AddAssemblies("selftests", typeof(KXFrameWork.Scut.RPC.DemoToken).Assembly, typeof(KXFrameWork.DTO.Tolvar.TolvarDemoInfo).Assembly, typeof(KXFrameWork.Scut.RPC.ComplexSampleDTO).Assembly);
    }
}
