/*
 * Boots the game to its title, warms the serializer up, then asks it for each type that calls to
 * the game host take or return, and fails when a type draws a console line saying it was not
 * warmed up.
 */
using System.Reflection;
using Engine;
using K7.ServerAPI;
using KXProtoBuf;

namespace QinglanValley.Tests;

[Collection(WholeGame.Tests)]
public sealed class WarmUpTests(WholeGame game)
{
    /// <summary>What the serializer first meets in play holds the player up, and leaves a warning in his log.</summary>
    [Fact]
    public void All_that_the_game_host_is_asked_and_answers_is_known_before()
    {
        game.Begin();
        DirectProtoBufTools.SafeWarmUpPB();
        var warnings = new List<string>();
        void Take(LineKind kind, string text, string? stack)
        {
            if (text.Contains("未预热"))
                warnings.Add(text);
        }
        // Listening starts after the warm-up, so what that writes itself does not count.
        EngineConsole.Written += Take;
        foreach (var call in typeof(GameHostApi).Assembly.GetTypes().Where(static type => type.Name.Contains("_Ext_"))
                     .SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public)))
        {
            // The first parameter is left out, and a return type such as Task<T> adds its T.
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
