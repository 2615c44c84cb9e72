/*
 * Checks remote calls from two sides: that the serializer already knows the types in the host
 * API's static call signatures, and that a request to an action server ends in the right callback.
 * The first test listens to the console for warnings while it asks for each type's key. The second
 * sends an echo over the wire, then closes the server and expects an error code instead. Both
 * classes belong to one xUnit collection, so they don't run in parallel with each other.
 */
using System.Reflection;
using Engine;
using K7.ServerAPI;
using KXFrameWork.Scut.RPC;
using Links.Tests;
using KXProtoBuf;

namespace App.Tests;

[Collection(WholeGame.Tests)]
public sealed class WarmUpTests(WholeGame game)
{
    /// <summary>What the serializer first meets in play holds the player up, and leaves a warning in his log.</summary>
    [Fact]
    public void All_that_the_game_host_is_asked_and_answers_is_known_before()
    {
        game.Begin();
        // Warm-up comes before the listener is attached, so nothing that it writes itself is
        // counted.
        DirectProtoBufTools.SafeWarmUpPB();
        var warnings = new List<string>();
        void Take(LineKind kind, string text, string? stack)
        {
            if (text.Contains("未预热"))
                warnings.Add(text);
        }
        EngineConsole.Written += Take;
        foreach (var call in typeof(GameHostApi).Assembly.GetTypes().Where(static type => type.Name.Contains("_Ext_"))
                     .SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public)))
        {
            // The first parameter is left out. A return type adds only its generic arguments:
            // Task<int> would give int, and a plain type gives nothing.
            foreach (var type in call.GetParameters().Skip(1).Select(static one => one.ParameterType).Concat(call.ReturnType.GenericTypeArguments))
            {
                if (type != typeof(object[]) && !type.ContainsGenericParameters)
                    RuntimeTypeModel.Default.GetKey(type);
            }
        }
        EngineConsole.Written -= Take;
        Assert.Empty(warnings);
    }
}

[Collection(WholeGame.Tests)]
public sealed class ActionCallTests(WholeGame game)
{
    [Fact]
    public void The_game_calls_an_action_server_and_hears_its_answer()
    {
        game.Clear();
        // The answer joins the method name to the message, so "hello阿青" proves that both of them
        // arrived.
        using var server = new ActionServer { Answer = static request => ActionServer.Reply(request.MsgId, 3, ActionServer.Object(new EchoMsg { Message = request["method"] + DirectProtoBufTools.Deserialize<EchoMsg>(request.Body)!.Message })) };
        var agent = Solo<IServerAgent>.One!;
        ((ScutServerAgent)agent).SetUrl(server.Url);
        EchoMsg? heard = null;
        agent.CallEx<EchoMsg, EchoMsg>(new() { Message = "阿青" }, said => heard = said, null, "hello");
        game.Until(() => heard is not null);
        Assert.Equal("hello阿青", heard!.Message);

        server.Dispose();
        var code = 0;
        agent.CallEx<EchoMsg, EchoMsg>(new(), _ => { }, (error, _) => code = error, "hello");
        // Zero means that no error has come yet, as the server is gone and only the error callback
        // sets the code.
        game.Until(() => code != 0);
        ((ScutServerAgent)agent).SetUrl("127.0.0.1:1");
        Assert.Empty(game.Errors);
    }
}
