import { Component } from '@angular/core';

@Component({ selector: 'page-again', template: '' })
export default class AgainPage {}
