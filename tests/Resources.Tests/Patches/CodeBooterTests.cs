using System.Reflection;
using System.Reflection.Emit;
using System.Text;
using KXFrameWork.Code;
using MLib.Files;

namespace Resources.Tests.Patches;

public sealed class CodeBooterTests : UpdatedGame
{
    private const string Key = "000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f", IV = "000102030405060708090a0b0c0d0e0f";

    public CodeBooterTests()
    {
        World.Assets.BuiltIn.Add(CodeBooterSettings.LoadPath, new CodeBooterSettings { Enabled = true });
        World.Assets.BuiltIn.Add("KXFrameWork/RuntimeConfig/codekey", new TextAsset(Encoding.ASCII.GetBytes(Key)));
        World.Assets.BuiltIn.Add("KXFrameWork/RuntimeConfig/codeiv", new TextAsset(Encoding.ASCII.GetBytes(IV)));
    }

    [Fact]
    public void Code_that_came_with_an_update_runs_as_it_came_or_not_at_all()
    {
        var (plain, secret) = ("Extra.dll", "Entry.dll.zed");
        Write("CodeBooter/A.txt", "");
        Write("CodeBooter/H.txt", $"{plain}\n{secret}");
        Write("CodeBooter/M.txt", $"1\n2\n3\n4\n{secret}\nEntry\nBegin");
        Write("CodeBooter/H/" + plain, "");
        var file = Folder.Sub("CodeBooter/H/" + plain);
        Module("Extra").Save(file);
        var entry = Folder.Sub("entry.dll");
        Module("Entry").Save(entry);
        MLibMin.AesEncryp(entry, Folder.Sub("CodeBooter/H/" + secret), (Key, IV), new byte[4096]);
        var md5 = MD5Utils.GetMD5WithFilePath(file);
        Write("gameversion.xml", $"<gameversion v='1'><patches><patch url='http://x/CodeBooter/H/{plain}' folder='CodeBooter' md5='{md5}'/></patches></gameversion>");

        using (var changed = File.OpenWrite(file))
        {
            changed.Position = changed.Length;
            changed.WriteByte(1);
        }
        var shipped = KXFrameWork.Code.Program.Starts;
        World.Complete(KXCodeBooterUtils.Start(null, null));
        Assert.Equal((shipped + 1, 0), (KXFrameWork.Code.Program.Starts, KXCodeBooterUtils.AsmDict.Count));
        Assert.Contains(plain, Assert.Single(Errors));

        Module("Extra").Save(file);
        Write("gameversion.xml", Text("gameversion.xml")!.Replace(md5, MD5Utils.GetMD5WithFilePath(file), StringComparison.Ordinal));
        var steps = new List<string>();
        World.Complete(KXCodeBooterUtils.Start(null, (what, how) => steps.Add($"{what} {how}")));
        Assert.Equal(["正在加载热更代码资源 0", "正在加载热更代码资源 0.5", "加载成功，准备进入游戏 1"], steps);
        Assert.Equal(42, KXCodeBooterUtils.AsmDict[secret].GetType("Entry")!.GetField("Began")!.GetValue(null));
    }

    [Fact]
    public void Without_its_files_it_says_which_one_is_missing_and_starts_the_shipped_code()
    {
        var before = KXFrameWork.Code.Program.Starts;
        World.Complete(KXCodeBooterUtils.Start(null, null));
        Assert.Equal(before + 1, KXFrameWork.Code.Program.Starts);
        Assert.EndsWith("A.txt", Assert.Single(Errors));
    }

    /// <summary>A library whose class of the same name keeps 42 when it begins.</summary>
    private static PersistedAssemblyBuilder Module(string name)
    {
        var module = new PersistedAssemblyBuilder(new AssemblyName(name), typeof(object).Assembly);
        var type = module.DefineDynamicModule(name).DefineType(name, TypeAttributes.Public);
        var field = type.DefineField("Began", typeof(int), FieldAttributes.Public | FieldAttributes.Static);
        var code = type.DefineMethod("Begin", MethodAttributes.Public | MethodAttributes.Static, typeof(void), []).GetILGenerator();
        code.Emit(OpCodes.Ldc_I4, 42);
        code.Emit(OpCodes.Stsfld, field);
        code.Emit(OpCodes.Ret);
        type.CreateType();
        return module;
    }

    private static void Write(string place, string text) => Folder.Sub(place).WriteAllText(text);
}
