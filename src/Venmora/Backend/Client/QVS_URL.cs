namespace Venmora.Backend;

/// <summary>Which of the sales backend's addresses is in use.</summary>
public enum UrlType
{
    Production,
    TestServer,
    Development,
    LocalDevEnv,
}

/// <summary>The sales backend's addresses.</summary>
public static class QVS_URL
{
    public const string LOGIN = "/token";
    public const string CURRENT_USER = "/api/account/current";
    public const string CUSTOMER_DETAIL = "/api/customer/detail/";
    public const string REGISTER = "/api/Account/createuser";
    public const string FORGOTPASSWORD = "/api/account/ForgotPassword";
    public const string GET_COUNTRLIST = "/api/common/Countries";
    public const string GET_CITYLIST = "/api/common/Cities/";
    public const string GET_COUNTYLIST = "/api/common/Counties/";

    public const string PROJECT_LIST = "/api/Projects/list";
    public const string PROJECT_LIST_DETAIL = "/api/Projects/ListSummary";
    public const string GET_PROJECT_BY_ID = "/api/Projects/Detail/Id";
    public const string PROJECT_CREATE = "/api/Projects/Add";
    public const string PROJECT_EDIT = "/Projects/Edit";
    public const string ADD_QUICK_PROJECT = "/api/Projects/AddQuick";
    public const string SAVE_AS = "/api/Projects/SaveAs/";
    public const string DeleteCustomerProject = "/api/Projects/RemoveProject/";
    public const string DeleteCustomerRoom = "/api/Projects/RemoveRoom";
    public const string DeleteRoomDesign = "/api/Projects/RemoveRoomDesign";

    public const string CUSTOMER_ADD = "/api/customer/add";
    public const string CUSTOMER_LIST = "/api/customer/list";
    public const string GET_CUSTOMER = "/api/customer/FindByEmail/";
    public const string CUSTOMERADRESS_CREATE = "/api/customer/AddAddress";
    public const string CUSTOMERADRESS_GET = "/api/customer/AdressDetail/";

    public const string ADD_ROOM = "/api/Projects/AddRoom";
    public const string COPY_ROOM = "/api/Projects/CopyRoom/";
    public const string UpdateWalls = "/api/Projects/UpdateCustomerRoom";
    public const string GET_ROOMDESIGNS = "/RoomDesigns/GetRoomDesignList";
    public const string CREATE_ROOMDESIGN = "/api/Projects/AddRoomDesign";
    public const string EDIT_ROOMDESIGN = "/api/Projects/UpdateRoomDesign";
    public const string UpdateDesignObjects = "/RoomDesigns/UpdateDesignObjects";
    public const string REMOVE_CUSTOMER_PRODUCTS = "/api/Projects/RemoveCustomerProduct";
    public const string GetRoomTypeList = "/Home/GetRoomTypeList";
    public const string GetDesignTypeList = "/Home/GetDesignTypeList";

    public const string CREATE_IMAGE = "/ProjectImages/Create";
    public const string AddProjectImage = "/api/Projects/AddProjectImage/";
    public const string AddDesignImage = "/api/Projects/AddDesignImage/";
    public const string AddDesignPreviewImage = "/api/Projects/AddDesignPreviewImage";
    public const string FileUpload = "/api/File/UploadContent/";
    public const string FILE_PICTUREUPLOAD = "/Files/ImageUpload";

    public const string PRODUCT_RETRIEVE = "/api/catalog/ProductWCodeDetailOnly/";
    public const string PRODUCT_RETRIEVE_ID = "/api/catalog/product/";
    public const string ALL_PRODUCTS = "/api/catalog/products";
    public const string GET_PRODUCTS = "/api/catalog/search/";
    public const string GET_CATEGORIES = "/api/catalog/CatalogPropertyByProduct/";
    public const string GET_CATEGORY_DETAILS = "/api/catalog/CatalogPropertyDetailByProduct/";
    public const string GET_CATEGORY_PROPERTIES = "/api/catalog/ProductPropertyList/";
    public const string GET_SELLS_PRICE_LIST = "/ErpSalesPrices/GetSalesPriceList";
    public const string GetBrandList = "/Home/GetBrandList";

    public const string ADD_PROPOSAL = "/api/Proposal/add";
    public const string GET_PROPOSAL = "/api/Proposal/get/";
    public const string SEND_PROPOSAL = "/api/Proposal/SendProposal/";
    public const string GET_PROPOSALLIST = "/api/Proposal/ProposalByCustomer/";
    public const string GET_PROPOSALPDF = "/api/proposal/GetProposalPDF/";
    public const string GET_MYPROPOSALLIST = "/api/Proposal/MyProposals/";

    public const string CREATE_SCENE = "/api/scene/CreateSceneFromRoom/";
    public const string CREATE_SHOWCASE_FROM_DESIGN = "/api/scene/CreateShowCaseFromRoom/";
    public const string GET_SCENELIST = "/api/scene/getSceneList";
    public const string GET_SHOWCASELIST = "/api/scene/GetShowCaseList";
    public const string GET_SCENE = "/api/scene/get/";

    public const string ADD_TASK = "/api/Task/add";
    public const string UPDATE_TASK = "/api/Task/update";
    public const string GET_TASK = "/api/Task/get";
    public const string GET_MYTASKS = "/api/Task/MyTaskList";
    public const string GET_ALLTASKS = "/api/Task/AllTaskList";
    public const string GET_TASKTYPES = "/api/Task/TaskTypes";
    public const string GET_TASKPROCESSTYPES = "/api/Task/TaskProcessTypes";
    public const string GET_TASKSTATES = "/api/Task/TaskStates";
    public const string GET_EMPLOYEE = "/api/employee/Search/";
    public const string GET_EMPLOYEE_DETAIL = "/api/employee/detail/";
    public const string GET_USERINFO = "/Home/EmployeeInfo";

    static string server = "https://sales.venmora.example";
    static string localServer = "http://localhost:5080";

    public static UrlType SelectedBaseURL { get; set; } = UrlType.Production;

    public static string baseURL =>
        SelectedBaseURL switch
        {
            UrlType.Production or UrlType.TestServer or UrlType.Development => server,
            UrlType.LocalDevEnv => localServer,
            _ => throw new InvalidOperationException("baseURL could not detected!"),
        };

    /// <summary>Takes the addresses from the program's settings.</summary>
    public static void Configure(string server, string localServer) =>
        (QVS_URL.server, QVS_URL.localServer) = (server.TrimEnd('/'), localServer.TrimEnd('/'));
}
