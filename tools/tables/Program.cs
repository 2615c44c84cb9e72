/*
 * Packs rows, single files or workbooks for the game, as the first word of the command line says.
 * The services are bound first, then GameTables.New makes the row types that rows and sheets work
 * with. Results go to standard output; progress, usage and problems go to standard error. Ends
 * with 0 when done, 1 after an exception, whose messages Problems.Of picks, and 2 when the words
 * fit no command.
 */
using KXFrameWork.ConfigTable.Rows;
using Tables;

const string verbose = "--verbose", force = "--force";

PlatformImpl.UseHost(new ToolHost(args.Contains(verbose)));
KXBasicConfig.NoLogo = true;
KXLogManagerConfig.UseDefaultMiniLogManager = true;
ContainerImpl.ColdBind();
Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
// Satisfies the lookup with an implementation whose methods do nothing.
Solo<IDefaultProtobufBooster>.Bind(new NoAccessors());
// The variable gives null when it isn't set, and ShippedFileKey has to deal with that.
Solo<IHasTDESLocalKey>.Bind(new ShippedFileKey(Environment.GetEnvironmentVariable("ShippedFileKey")));
KXProgressBar.Set(new ConsoleProgress());
try
{
    var tables = GameTables.New();
    // Switches are taken out before matching, so "sheets D W O --force" still matches as four
    // words.
    switch (args.Where(static word => word is not (verbose or force)).ToArray())
    {
        case ["rows", var folder, var file]:
            Console.WriteLine($"{ShippedRows.Make(tables, folder, file)} rows in {file}");
            return 0;
        case ["rows", var folder, var file, var changed]:
            Console.WriteLine($"{ShippedRows.Make(tables, folder, file, changed)} rows in {file}");
            return 0;
        case ["pack", var plain, var file]:
            // The input is read and packed in full before the output is opened, so a failure there
            // leaves an existing file as it was.
            File.WriteAllBytes(file, KXPackToolEx.DeflateZip_EasyDes(File.ReadAllBytes(plain)));
            return 0;
        case ["sheets", var design, var work, var output]:
            Console.WriteLine(new Sheets(tables, design, work, output).Make(args.Contains(force)));
            return 0;
        default:
            Console.Error.WriteLine("""
                usage: Tables rows FOLDER FILE [CHANGED]
                       Tables pack PLAIN FILE
                       Tables sheets DESIGN WORK OUTPUT [--force]

                rows     packs the lists of rows in FOLDER, as the game is shipped with them, into FILE. For a mod CHANGED is the
                         folder of the game's own: of these its rows only need the members that are to be different.
                pack     packs any other file that the game reads like its rows
                sheets   packs the workbooks of DESIGN into OUTPUT, as far as they are new. DESIGN has workbooks in excel/, what
                         their columns mean in reg/, and which of these belong together in valuebundle/INDEX.xml. WORK keeps
                         what lies between.

                The key of the packed files is in the environment variable ShippedFileKey, or one for development.
                """);
            return 2;
    }
}
catch (Exception e)
{
    // Blanks the progress line, or the first problem would be written over its remains.
    KXProgressBar.Clear();
    foreach (var problem in Problems.Of(e))
        // In this form a build shows it.
        Console.Error.WriteLine(args is ["rows", ..] && !problem.Contains(": error ", StringComparison.Ordinal) ? $"Tables: error ROWS: {problem}" : problem);
    return 1;
}
