/*
 * Binds the platform's services, reads the command line, loads the content and hands the request
 * to the command it names. The command's result is the exit code; 1 stands for trouble with
 * content or scripts, 2 for a command line that can't be read, which also prints the usage.
 */
using BattleTool;
using K7.GameMap;
using KXFrameWork.ConfigTable.Rows;

PlatformImpl.UseHost(new ToolHost(verbose: false, goesOn: true));
Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
Solo<INJson, NJsonImpl>.Bind();
Solo<IDorrin>.Bind(DorrinContext.Default);
DorrinContext.Default.AddAssemblies("GameData", typeof(GameData).Assembly);
Request request;
try
{
    request = Request.Read(args);
    GameContent.Load(request.Content);
    // Foes are looked up in the content, so this has to come after loading it.
    request.CheckFoes();
}
catch (InvalidDataException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
catch (FormatException e)
{
    Console.Error.WriteLine(e.Message);
    Console.Error.WriteLine("""
        usage: battle fight FOE [FOE]  [--seed N] [--speed N]   tells one battle
               battle odds  FOE [FOE]  [--seed N] [--count N]   says who wins how often, and how long it takes
               battle road  [CONTENT] [--seed N] [--count N] [--fights N]
                                                                says how players get on along the main road, with so many fights a day
               battle journeys [CONTENT] [--seed N] [--count N] says how many journeys are won, and how the travellers fare
               battle standings [CONTENT] [--seed N] [--count N] says how often each hero, card and orb is on the winning side
               battle check [CONTENT]                           says what is wrong in the content

        A FOE is a field of the story, "tower:12", "farm:wulin_1", or a team: its heroes, then its cards, and its level:
        shi_pan,qi_ye,wen_sheng,yan_zhu+huichun,polu@10. Against a single one fights a team drawn by the seed.
        """);
    return 2;
}
try
{
    // Request.Read refuses unknown commands, so only "check" gets to the last case.
    return request.Command switch
    {
        "fight" => Fight.Tell(request),
        "odds" => Odds.Tell(request),
        "road" => Road.Tell(request),
        "journeys" => Journeys.Tell(request),
        "standings" => BattleTool.Standings.Tell(request),
        _ => ContentCheck.Tell(request.Content),
    };
}
catch (AggregateException e) when (e.InnerException is ScriptError or InvalidDataException)
{
    // Parallel loops wrap what their bodies throw, so a script's error in a journey arrives inside
    // an AggregateException. Only the first one is told.
    Console.Error.WriteLine(e.InnerException.Message);
    return 1;
}
