using System.Net;
using System.Text.Json.Nodes;
using Amazon.S3;
using Amazon.S3.Model;
using Ostra;
using Ostra.Data;
using Shared.Utility;
using ZQ.AWS;

namespace LocalBackendTests;

public sealed class CloudStorageTests : ClientTest
{
    const string Bucket = "fernquill/a folder";

    /// <summary>The storage client goes by the system's clock.</summary>
    public CloudStorageTests() => Clock.Pass(TimeProvider.System.GetUtcNow() - Clock.GetUtcNow());

    void Connect(HttpMessageHandler? handler = null, string address = "http://storage", int retries = 0) => AwsClient.SetUp(
        new(retries, 1, "eu-west-3:pool", TimeSpan.FromSeconds(20), address, address, new HttpClient(handler ?? new LocalBackend.BackendHandler(Backend))));

    string FileOf(byte[] content)
    {
        var path = Path.Combine(Settings.DataFolder, Guid.NewGuid().ToString("N"));
        File.WriteAllBytes(path, content);
        return path;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Objects_come_back_as_they_were_stored(bool overPort)
    {
        if (overPort) Connect(new SocketsHttpHandler(), ConfigOverPort().DomainPath);
        else Connect();
        var content = new byte[300_000];
        Random.Shared.NextBytes(content);

        await AwsClient.PutObjectAsync(Bucket, FileOf(content), "a b.db", default);
        await AwsClient.PutObjectAsync(Bucket, FileOf([]), "empty", default);

        Assert.Equal(content, await AwsClient.GetObjectAsync(Bucket, "a b.db", default));
        Assert.Empty(await AwsClient.GetObjectAsync(Bucket, "empty", default));
        Assert.Equal(300_000, (await AwsClient.GetObjectMetadataAsync(Bucket, "a b.db", default)).ContentLength);
        Assert.Equal("NoSuchKey", (await Assert.ThrowsAsync<NoSuchKeyException>(() => AwsClient.GetObjectAsync(Bucket, "nothing", default))).ErrorCode);
    }

    [Theory]
    [InlineData("fernquill", "../../player/Master.db")]
    [InlineData("fernquill", "/etc/passwd")]
    [InlineData("..", "x")]
    [InlineData("fernquill", "..")]
    public void No_object_key_leads_out_of_the_storage_folder(string bucket, string key)
    {
        var folder = Path.Combine(Settings.DataFolder, "storage");
        try
        {
            Assert.Equal(Path.Combine(folder, "fernquill"), Path.GetDirectoryName(Path.GetFullPath(new LocalBackend.ObjectStore(folder).PathOf(bucket, key))));
        }
        catch (LocalBackend.StorageException refused)
        {
            Assert.Equal(("..", 400), (bucket, refused.Status));
        }
    }

    /// <summary>Every installation gets keys, even a malicious one.</summary>
    [Fact]
    public async Task Nobody_can_list_replace_or_delete_what_others_have_stored()
    {
        Connect();
        await AwsClient.PutObjectAsync(Bucket, FileOf([1]), "mine", default);
        await AwsClient.PutObjectAsync(Bucket, FileOf([2]), "mine", default);
        using var http = new HttpClient(new LocalBackend.BackendHandler(Backend));
        var stranger = await KeysAsync(http);

        Assert.Equal(HttpStatusCode.Forbidden, await AskAsync(http, stranger, HttpMethod.Get, "/fernquill?list-type=2"));
        Assert.Equal(HttpStatusCode.Forbidden, await AskAsync(http, stranger, HttpMethod.Put, "/fernquill/a%20folder/mine"));
        Assert.Equal(HttpStatusCode.Forbidden, await AskAsync(http, stranger, HttpMethod.Delete, "/fernquill/a%20folder/mine"));
        Assert.Equal(HttpStatusCode.OK, await AskAsync(http, stranger, HttpMethod.Put, "/fernquill/a%20folder/theirs"));
        Assert.Equal([2], await AwsClient.GetObjectAsync(Bucket, "mine", default));
        stranger.Token = stranger.Token.Replace('.', '1');
        Assert.Equal(HttpStatusCode.Forbidden, await AskAsync(http, stranger, HttpMethod.Get, "/fernquill/a%20folder/mine"));
    }

    static async Task<(string Key, string Token)> KeysAsync(HttpClient http)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, "http://storage/")
        {
            Content = new StringContent("""{"IdentityId":"eu-west-3:a stranger"}"""),
            Headers = { { "X-Amz-Target", "AWSCognitoIdentityService.GetCredentialsForIdentity" } },
        };
        var keys = JsonNode.Parse(await (await http.SendAsync(request)).Content.ReadAsStringAsync())!["Credentials"]!;
        return (keys["AccessKeyId"]!.ToString(), keys["SessionToken"]!.ToString());
    }

    static async Task<HttpStatusCode> AskAsync(HttpClient http, (string Key, string Token) keys, HttpMethod method, string target)
    {
        using var request = new HttpRequestMessage(method, "http://storage" + target) { Content = method == HttpMethod.Put ? new ByteArrayContent([3]) : null };
        request.Headers.TryAddWithoutValidation("Authorization",
            $"AWS4-HMAC-SHA256 Credential={keys.Key}/20260305/eu-west-3/s3/aws4_request, SignedHeaders=host, Signature=0");
        request.Headers.Add("x-amz-security-token", keys.Token);
        return (await http.SendAsync(request)).StatusCode;
    }

    /// <summary>Stored objects belong to an identity that is saved: otherwise, the next start couldn't replace them.</summary>
    [Fact]
    public async Task A_player_who_deletes_the_game_gets_a_new_storage_identity()
    {
        var kept = "";
        var http = new HttpClient(new LocalBackend.BackendHandler(Backend));
        for (var player = 0; player < 2; player++)
        {
            kept = "";
            for (var start = 0; start < 2; start++)
            {
                AwsClient.SetUp(new(0, 1, "eu-west-3:pool", TimeSpan.FromSeconds(20), "http://storage", "http://storage", http, kept, id => kept = id));
                await AwsClient.PutObjectAsync(Bucket, FileOf([1]), $"of player {player}", default);
                Assert.NotEqual("", kept);
            }
        }
    }

    [Fact]
    public async Task Failures_are_tried_again_but_not_the_callers_own_cancellation()
    {
        var line = new Unavailable(new LocalBackend.BackendHandler(Backend)) { Failures = 2 };
        Connect(line, "http://unavailable", retries: 2);
        await AwsClient.PutObjectAsync(Bucket, FileOf([1]), "x", default);
        line.Failures = 3;
        await Assert.ThrowsAsync<AmazonS3Exception>(() => AwsClient.GetObjectAsync(Bucket, "x", default));

        using var cancelled = new CancellationTokenSource();
        await cancelled.CancelAsync();
        line.Requests = 0;
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => AwsClient.GetObjectAsync(Bucket, "x", cancelled.Token));
        Assert.InRange(line.Requests, 0, 1);
    }

    [Fact]
    public async Task Keys_that_have_expired_for_the_storage_are_renewed_even_if_the_device_finds_them_valid()
    {
        Connect(retries: 1);
        await AwsClient.PutObjectAsync(Bucket, FileOf([1]), "x", default);
        Clock.Pass(TimeSpan.FromHours(2));
        Assert.Equal([1], await AwsClient.GetObjectAsync(Bucket, "x", default));
    }

    [Fact]
    public async Task A_storage_that_never_answers_causes_a_timeout_and_not_a_cancellation()
    {
        AwsClient.SetUp(new(0, 1, "eu-west-3:pool", TimeSpan.FromMilliseconds(50), "http://storage", "http://storage", new HttpClient(new Silence())));
        await Assert.ThrowsAsync<TimeoutException>(() => AwsClient.GetObjectAsync(Bucket, "x", default));
    }

    sealed class Silence : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            await Task.Delay(Timeout.Infinite, cancellation);
            return new();
        }
    }

    [Fact]
    public async Task Teams_are_published_and_those_of_simulated_players_can_be_read()
    {
        Connect();
        await UserDataSnapshots.SaveDeckAsync("123", [new(1, 0, 500, 1, 2, 3)], default);
        var neighbour = Backend.Data.Players.Simulated[0].Id;

        Assert.Equal(500, (await UserDataSnapshots.LoadDeckAsync("123", default))!.Single().CurrentExp);
        Assert.NotEmpty((await UserDataSnapshots.LoadDeckAsync(neighbour, default))!);
        var room = (await UserDataSnapshots.LoadHideoutLayoutAsync(neighbour, default))!;
        Assert.NotEmpty(room.Furnitures);
        Assert.NotEmpty(room.Characters);
        // Couriers who don't stand on the floor sit on furniture that exists.
        Assert.All(room.Characters, courier => Assert.True(
            courier.ParentLayoutId == "" || room.Furnitures.Any(piece => courier.ParentLayoutId.StartsWith(piece.LayoutId))));
        Assert.Null(await UserDataSnapshots.LoadDeckAsync("0", default));
        Assert.Empty(Directory.GetFiles(Engine.Files.DataFolder, "snapshot*"));
        await UserDataSnapshots.SaveHideoutLayoutAsync("124", new(' ', 1024 * 1024 + 1), default);
        await Assert.ThrowsAsync<TooLargeException>(() => UserDataSnapshots.LoadHideoutLayoutAsync("124", default));
    }

    [Fact]
    public async Task A_game_moves_to_another_device_and_the_old_one_has_to_quit()
    {
        Connect();
        await SignIn();
        AccountAPI.SetNickName("Tamsin");
        var old = await DataMigrationService.PutMigrationDataAsync();
        Assert.Equal(old.Password, (await DataMigrationService.PutMigrationDataAsync()).Password);
        var oldDatabase = File.ReadAllBytes(new DatabaseLocation().FilePath);
        Assert.True(await DataMigrationService.ValidateSelfMigrationCountAsync());

        await OnAnotherDevice();
        await DataMigrationService.ValidateMigrationDataAsync(new(old.Password, old.UserId));
        var wrong = await Assert.ThrowsAsync<DataMigrationException>(() => DataMigrationService.DoDataMigrationAsync(new("somebody", old.Password)));
        Assert.Equal(DataMigrationException.WrongUser, wrong.ErrorCode);
        Assert.Equal("", AccountAPI.GetNickName());   // nothing is lost by a refusal
        var copy = new DatabaseLocation() with { FilePath = new BackUpSettings(App.Name).BackUpFilePath };
        File.WriteAllText(copy.FilePath, "the game that this device had before");
        await DataMigrationService.DoDataMigrationAsync(new(old.UserId, old.Password));
        copy.Open().Dispose();   // the backup is of the new game, too, so that damage doesn't bring back the old one
        DataContainers.Instance.PlayerData.LoadAll();
        Assert.Equal("Tamsin", AccountAPI.GetNickName());
        await Api.RegisterOrLoginServer();
        Assert.Equal(old.UserId, (await Api.FetchUserInformation()).DisplayableUserId);

        Assert.True(await DataMigrationService.ValidateSelfMigrationCountAsync());

        await OnAnotherDevice("old-device", signsIn: false);
        RecordStore.Instance.Release();
        await File.WriteAllBytesAsync(new DatabaseLocation().FilePath, oldDatabase);
        OpenDatabase();
        var refused = await Assert.ThrowsAsync<BackendErrorException>(SignIn);
        Assert.Equal(FollowUpAction.ApplicationQuit, refused.FollowUp);
    }

    /// <summary>The backend has agreed, and then the new device gets no answer, or is switched off before the game is in its place.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task An_interrupted_migration_is_completed_by_the_next_try(bool isRestarted)
    {
        Connect();
        await SignIn();
        AccountAPI.AgreeServiceTerms();
        var old = await DataMigrationService.PutMigrationDataAsync();

        await OnAnotherDevice();
        var own = (AccountAPI.GetUserId(), AccountAPI.GetLoginToken());
        var line = new LosesAnswers("/api/mmg", new LocalBackend.BackendHandler(Backend));
        Api.Setup(Config with { Handler = line }, new ApiErrorHandler(), Screen);
        await Api.RegisterOrLoginServer();
        await Assert.ThrowsAsync<DataMigrationException>(() => DataMigrationService.DoDataMigrationAsync(new(old.UserId, old.Password)));
        Assert.Equal(own, (AccountAPI.GetUserId(), AccountAPI.GetLoginToken()));

        line.IsMended = true;
        if (isRestarted) await SignIn();
        await DataMigrationService.ValidateMigrationDataAsync(new(old.Password, old.UserId));
        await DataMigrationService.DoDataMigrationAsync(new(old.UserId, old.Password));
        OpenDatabase();
        await SignIn();
        Assert.Equal((old.UserId, true), (AccountAPI.GetDisplayableUserId(), AccountAPI.IsAgreedServiceTerms()));
        Assert.True(await DataMigrationService.ValidateSelfMigrationCountAsync());
    }

    [Fact]
    public async Task Backups_are_uploaded_and_a_failed_one_can_be_repeated()
    {
        Connect(new Unavailable(new LocalBackend.BackendHandler(Backend)) { Failures = 1 });
        AccountAPI.SetNickName("Tamsin");
        using var agent = new BackUpAgent(new BackUpSettings("Fernquill"), new CloudUploader());
        var now = new DateTime(2026, 3, 5);

        Assert.Equal((BackUpResult.FileUploadError, 0), await agent.BackUp("me", now));
        Assert.Equal((BackUpResult.Success, 1), await agent.BackUp("me", now));

        var stored = await AwsClient.GetObjectMetadataAsync("fernquill", "Fernquill/prd/me/1_Master.db", default);
        Assert.True(stored.ContentLength > CloudStoragePaths.MinObjectSize);
        Assert.Equal("Tamsin", AccountAPI.GetNickName());
    }

    async Task SignIn()
    {
        await Api.LoginWithRetryAsync(new ApiErrorHandler());
        DataMigrationService.Setup(CloudStoragePaths.Settings, AccountAPI.GetDisplayableUserId());
    }

    async Task OnAnotherDevice(string folder = "other-player", bool signsIn = true)
    {
        RecordStore.Instance.Release();
        Shared.Utility.Singletons.ForgetAll();
        Engine.Files.DataFolder = Path.Combine(Settings.DataFolder, folder);
        OpenDatabase();
        AccountAPI.Initialize();
        Api.Setup(Config, new ApiErrorHandler(), Screen);
        if (signsIn) await SignIn();
    }

    static void OpenDatabase()
    {
        RecordStore.Instance.Setup(new GameDatabaseContext());
        DataContainers.Instance.PlayerData.LoadAll();
    }

    sealed class LosesAnswers(string path, HttpMessageHandler backend) : DelegatingHandler(backend)
    {
        public bool IsMended { get; set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var answer = await base.SendAsync(request, cancellationToken);
            return !IsMended && request.RequestUri!.AbsolutePath == path ? throw new HttpRequestException("no way back") : answer;
        }
    }

    sealed class Unavailable(HttpMessageHandler backend) : DelegatingHandler(backend)
    {
        public int Failures { get; set; }
        public int Requests { get; set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            Requests++;
            if (request.Headers.Contains("X-Amz-Target") || Failures == 0) return await base.SendAsync(request, cancellationToken);
            Failures--;
            return new HttpResponseMessage(HttpStatusCode.ServiceUnavailable) { Content = new StringContent(""), RequestMessage = request };
        }
    }
}
