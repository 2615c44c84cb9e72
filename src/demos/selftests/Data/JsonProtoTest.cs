using KXFrameWork.KXJsonTest;
using KXFrameWork.ProtoBufTest;

namespace KXFrameWork.Component;

/// <summary>Tries JSON and messages on the device that the game runs on, once its first scene stands.</summary>
public static class JsonProtoTest
{
    public static bool Enable_Do() => KXRuntimeOptions.Has("Fixture_JsonProto");

    public static void Do() => ApplicationEventHub.OnMainSceneLoadedFirstTime += static () => KXSharedPoolFiber.TheOne.Enqueue(static () =>
    {
        SelfTestBooter.Try("KXJson", KXJsonSelfTest.Do);
        SelfTestBooter.Try("ProtoBuf", static () => ProtoBufSelfTest.Do());
        if (Solo<IPBCloneTestSetup>.Exists)
            SelfTestBooter.Try("PBClone", static () => Check.True(DirectProtoBufTools.CloneTestAllTypesInApplictionWithWarmUp()));
    });
}
