namespace KXFrameWork.Common;

// One document.
public static partial class KXRemoteConfigUpdater
{
    /// <summary>Throws where it can't go on; what was done by then stays.</summary>
    private static bool ProcessJsonInner(string name, byte[] json)
    {
        var config = KXRemoteConfigDTO.Read(json);
        if (config.SkipAndClearSavedOptions || config.SkipAndKeepExOnly)
        {
            _Logger.Info(config.SkipAndClearSavedOptions ? "清空配置目录" : "清空配置目录，仅保留DeviceId和RemoteConfigURL");
            new OptionFiles([]).Reset(config.SkipAndClearSavedOptions ? null : config.OptionsEx);
            return true;
        }
        RemoteSettings.Apply(config);
        var options = new OptionFiles(config.OptionsEx?.GetValueOrDefault("--KeepFiles")?.Split('|') ?? []);
        if (config.ClearOptionsFolder == true)
        {
            _Logger.Info("清空配置目录");
            options.ClearFolder();
        }
        else if (config.ClearOptions == true)
        {
            _Logger.Info("清理现有所有有效配置");
            options.Clear();
        }
        options.Set(config.Options);
        if (config.OptionsEx is { } commands)
        {
            RemoteScript.Take(commands.GetValueOrDefault("-Lua"), isListed: commands.ContainsKey("-Lua"));
            foreach (var (key, value) in commands)
            {
                if (FileCommands.IsOne(key))
                    FileCommands.Run(key, value);
                else if (!OptionFiles.IsIgnored(key))
                    options.Write(key, value ?? "");
            }
        }
        options.UnSet(config.UnOptions);
        DeveloperCommands.Run(config);
        The<IRoomNetConfigRunner>.May?.OnRoomNetConfigRemoteGot(config);
        _Logger.Info("读取并启用了配置 [{0}/{1}]", name, config.Version ?? "无版本");
        if (_Logger.IsDebugEnabled)
            _Logger.Debug("{0}", config.ToJsonU());
        return true;
    }
}
