namespace K7.ServerAPI;

public static class ServerApiEx_AN
{
    public static Task<SMsgLogin> Login(this LoginHostApi api, string username, string password) =>
        api.Login(new CMsgLogin { Username = username, Password = password });

    public static Task<SMsgRegister> Register(this LoginHostApi api, string username, string password) =>
        api.Register(new CMsgRegister { Username = username, Password = password });
}
