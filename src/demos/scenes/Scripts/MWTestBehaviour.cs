namespace KXFrameWork.Demo.Scripts;

/// <summary>Measures messages where the game runs.</summary>
public sealed class MWTestBehaviour : Engine.Component
{
    public static void ProtobufTest() => Merrow.ProtoBufTest.ProtobufProfile();
}
