{
	"type":"Zentro.ProjectSettings",
	"buildCode":"1",
	"versionName":"1.1.0",
	"appStoreAppID":"",
	"supportEmail":""
}
